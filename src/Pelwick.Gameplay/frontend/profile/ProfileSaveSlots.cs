namespace Pelwick.Gameplay;

/// <summary>
/// The save file: a container of up to six slots, kept in memory as a whole and written as a whole. What was once
/// confirmed is never lost: a save replaces the file in one step and keeps the one before it, and a file that cannot be
/// understood is put aside before anything is written over it.
/// </summary>
public static partial class ProfileSaveSlots
{
    public const int SchemaVersion = 2;

    private static Container? current;
    private static string? currentPath;

    /// <summary>Changes that no save has brought to the disk yet.</summary>
    private static bool unsaved;

    /// <summary>Why the player finds empty slots in place of his own, until he plays on in another save.</summary>
    private static string? lost;

    public static ProfileDisk Disk { get; set; } = new();

    /// <summary>UTC. Tests set it.</summary>
    public static Func<DateTime> Now { get; set; } = () => DateTime.UtcNow;

    public sealed class Container
    {
        public int schemaVersion = SchemaVersion;
        public int activeSlotIndex = -1;
        public List<Slot>? slots = [];
    }

    public sealed class Slot
    {
        public int index;
        public long createdUtcTicks;

        /// <summary>The last save that reached the disk.</summary>
        public long updatedUtcTicks;
        public ProfileService.ProfileData? profile;
    }

    public static bool Valid(int index) => index is >= 0 and < ProfileService.MaxSlots;

    public static Slot? Find(int index) => Valid(index) ? current?.slots!.Find(slot => slot.index == index) : null;

    public static ProfileService.ProfileData? ActiveProfile(string path)
    {
        Ensure(path);
        return current is null ? null : Find(current.activeSlotIndex)?.profile;
    }

    public static int ActiveSlotIndex(string path) => HasActive(path) ? current!.activeSlotIndex : -1;

    public static bool HasActive(string path) => ActiveProfile(path) is not null;

    public static bool HasSlot(string path, int index)
    {
        Ensure(path);
        return Find(index) is not null;
    }

    public static List<ProfileService.SlotSummary> GetSummaries(string path)
    {
        Ensure(path);
        return [.. Enumerable.Range(0, ProfileService.MaxSlots).Select(index => Summary(index, Find(index)))];
    }

    public static bool CreateSlot(string path, int index, ProfileService.ProfileData? profile)
    {
        Ensure(path);
        if (current is null || !Valid(index) || profile is null || Find(index) is not null)
            return false;
        current.slots!.Add(new() { index = index, createdUtcTicks = Now().Ticks, profile = profile });
        current.activeSlotIndex = index;
        lost = null;
        Save(path, profile);
        return true;
    }

    public static ProfileService.ProfileData? SelectSlot(string path, int index)
    {
        Ensure(path);
        if (Find(index) is not { } slot)
            return null;
        current!.activeSlotIndex = index;
        lost = null;
        Save(path, slot.profile);
        return slot.profile;
    }

    public static bool DeleteSlot(string path, int index)
    {
        Ensure(path);
        if (Find(index) is not { } slot)
            return false;
        current!.slots!.Remove(slot);
        if (current.activeSlotIndex == index)
            current.activeSlotIndex = -1;
        Save(path, ActiveProfile(path));
        return true;
    }

    private static ProfileService.SlotSummary Summary(int index, Slot? slot) => new()
    {
        Index = index,
        Occupied = slot is not null,
        Nickname = slot?.profile!.nickname ?? "",
        AvatarId = slot?.profile!.avatarId ?? "",
        SkinId = slot is null ? "" : ProfileService.SelectedSkin(slot.profile!, ProfileService.AvatarOf(slot.profile!.avatarId)),
        AccountLevel = slot?.profile!.accountLevel ?? 0,
        Games = slot?.profile!.stats!.totalGames ?? 0,
        Wins = slot?.profile!.stats!.wins ?? 0,
        StoryCompleted = slot?.profile!.storyCompleted ?? false,
        UpdatedUtcTicks = slot?.updatedUtcTicks ?? 0,
    };
}
