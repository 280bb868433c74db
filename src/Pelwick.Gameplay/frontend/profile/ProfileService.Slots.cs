/*
 * Links the save slots on disk with the profile held in memory. Creating, selecting and deleting
 * change the slots first, and a failure there leaves the current profile in place.
 */
namespace Pelwick.Gameplay;

public static partial class ProfileService
{
    public static bool HasActiveSlot => ProfileSaveSlots.HasActive(SavePath);

    public static int ActiveSlotIndex => ProfileSaveSlots.ActiveSlotIndex(SavePath);

    public static bool HasSlot(int index) => ProfileSaveSlots.HasSlot(SavePath, index);

    public static List<SlotSummary> GetSlotSummaries() => ProfileSaveSlots.GetSummaries(SavePath);

    public static bool CreateSlot(int index, string? nickname)
    {
        var profile = new ProfileData();
        if (!string.IsNullOrWhiteSpace(nickname))
            profile.nickname = nickname.Trim();
        // Normalised before the slot is created, so that it receives a complete profile.
        NormalizeProfile(profile, migratingLegacy: false);
        if (!ProfileSaveSlots.CreateSlot(SavePath, index, profile))
            return false;
        Replace(profile);
        return true;
    }

    public static bool SelectSlot(int index)
    {
        if (ProfileSaveSlots.SelectSlot(SavePath, index) is not { } profile)
            return false;
        Replace(profile);
        return true;
    }

    public static bool DeleteSlot(int index)
    {
        if (!ProfileSaveSlots.DeleteSlot(SavePath, index))
            return false;
        // If no slot is active now, a default profile stands in.
        Adopt(ProfileSaveSlots.ActiveProfile(SavePath) ?? new());
        return true;
    }

    /// <summary>
    /// The last reward belongs to the profile before, so it goes with it.
    /// </summary>
    private static void Replace(ProfileData profile)
    {
        data = profile;
        LastReward = null;
    }
}
