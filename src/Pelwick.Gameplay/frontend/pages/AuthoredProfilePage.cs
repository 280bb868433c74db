/*
 * Binding loads the profile, wires the buttons, fills the list of owned generals and starts with
 * the avatar, rename and history overlays closed. The overlays then change the profile through
 * ProfileService and call RefreshIdentity, which reads everything about the player afresh. The
 * list of generals is filled only by Bind, as neither a new name nor a new avatar alters it.
 */
namespace Pelwick.Gameplay;

/// <summary>Who plays in this save slot: name, avatar, record, and how far its generals have come.</summary>
public sealed class AuthoredProfilePage() : AuthoredScenePage("Profile page")
{
    public Button backButton = null!;
    public Text file = null!;

    public Image avatar = null!;
    public Text nickname = null!;
    public Text level = null!;
    public Text experience = null!;
    public Image experienceFill = null!;
    public Button avatarButton = null!;
    public Button renameButton = null!;

    public Text total = null!;
    public Text wins = null!;
    public Text winRate = null!;
    public Button historyButton = null!;
    public AuthoredMatchHistory history = null!;

    public Text ownedCount = null!;
    public Node empty = null!;
    public GeneralGrowthView growthTemplate = null!;
    public Node growthContent = null!;

    public Node avatarOverlay = null!;
    public Node avatarEmpty = null!;
    public CatalogProductView avatarTemplate = null!;
    public Node avatarContent = null!;
    public Button closeAvatarButton = null!;

    public Node renameOverlay = null!;
    public InputField renameInput = null!;
    public Button confirmRenameButton = null!;
    public Button cancelRenameButton = null!;

    /// <summary>
    /// Made on first use and kept, so that a later Bind or opening fills the same rows holder
    /// again.
    /// </summary>
    private CopiedRows<GeneralGrowthView>? growth;
    private CopiedRows<CatalogProductView>? avatars;

    /// <summary>Without those of a newer version, which the file keeps.</summary>
    private static List<ProfileService.GeneralProfile> Owned
        => ProfileService.Data.generals!.FindAll(record => record is { owned: true, General: not null });

    protected override void Bind()
    {
        // Must come first, as everything below reads ProfileService.Data.
        ProfileService.Load();
        backButton.OnClick(Open(GameSession.MainMenuScene));
        renameButton.OnClick(OpenRename);
        confirmRenameButton.OnClick(Rename);
        cancelRenameButton.OnClick(CloseRename);
        // Submitting the text goes through the button's click, so both ways of confirming take the
        // same path to Rename.
        renameInput.Submitted = _ => confirmRenameButton.Click();
        avatarButton.OnClick(OpenAvatar);
        closeAvatarButton.OnClick(CloseAvatar);
        historyButton.OnClick(history.Show);

        // Owned filters the list anew at each call; this one result serves the count, the empty
        // notes and the rows, so they agree.
        var owned = Owned;
        ownedCount.Content = $"已拥有 {owned.Count} 位武将";
        empty.Active = avatarEmpty.Active = owned.Count == 0;
        growth ??= new(growthTemplate, growthContent);
        growth.Show(owned, (card, general) => card.Bind(general));
        CloseAvatar();
        CloseRename();
        history.Close();
        RefreshIdentity();
    }

    /// <summary>
    /// Run after binding and after each change of name or avatar made here. It copies values into
    /// the texts, so a change to the profile shows only once this is called again.
    /// </summary>
    private void RefreshIdentity()
    {
        var profile = ProfileService.Data;
        // Slots count from zero inside and from one on the page: index 0 reads 01.
        file.Content = $"玩家档案 / 存档 0{ProfileService.ActiveSlotIndex + 1}";
        nickname.Content = profile.nickname ?? "";
        BattlePortraits.BindGeneral(avatar, ProfileService.AvatarOf(profile.avatarId));

        // The experience needed grows with the level: level 3 needs three times
        // AccountExpPerLevel. The lower bound of 1 keeps a level of zero or less from showing a
        // needless zero or negative goal.
        var needed = Math.Max(1, profile.accountLevel * ProfileService.AccountExpPerLevel);
        level.Content = $"账号等级 Lv.{profile.accountLevel}";
        experience.Content = $"经验 {profile.accountExp} / {needed}";
        GameUiTheme.SetBarProgress(experienceFill, ProfileService.AccountLevelShare);

        var stats = profile.stats!;
        total.Content = $"{stats.totalGames}";
        wins.Content = $"{stats.wins}";
        // Without any games the rate is 0, as 0 / 0 would give no number. One win in three games
        // gives 33.3, shown as 33%.
        winRate.Content = $"{(stats.totalGames == 0 ? 0 : MathF.Round(stats.wins * 100f / stats.totalGames))}%";
    }

    /// <summary>
    /// The field starts from the saved name each time, so text left from a cancelled attempt is
    /// gone.
    /// </summary>
    private void OpenRename()
    {
        renameInput.Content = ProfileService.Data.nickname ?? "";
        renameOverlay.Active = true;
        renameInput.Focus();
    }

    private void Rename()
    {
        // The name is saved first, since RefreshIdentity reads it back from the profile rather
        // than from the field.
        ProfileService.Rename(renameInput.Content);
        RefreshIdentity();
        CloseRename();
    }

    private void CloseRename() => renameOverlay.Active = false;

    private void OpenAvatar()
    {
        avatars ??= new(avatarTemplate, avatarContent);
        // Filled at each opening, so the selection mark follows the avatar chosen last time.
        avatars.Show(Owned, ShowAvatar);
        avatarOverlay.Active = true;
        // Scrolls to the row of the present avatar; where its general has no row, the list stays
        // where it is.
        if (avatars.RowOf(ProfileService.GetGeneral(ProfileService.Data.avatarId)) is { } chosen)
            avatarContent.Above<ScrollView>()?.Reveal(chosen.Node);
    }

    private void ShowAvatar(CatalogProductView card, ProfileService.GeneralProfile record)
    {
        // Never null here, because Owned leaves out records without a General.
        var general = record.General!.Value;
        card.Bind(GeneralCatalog.Get(general).Name, $"Lv.{record.level}", "已拥有", BattlePortraits.GetForGeneral(general),
            portrait: true, "选择头像", Choose, Choose, available: true);
        card.BindGeneral(general);
        // Compares with what AvatarOf makes of the saved id, the same value that RefreshIdentity
        // draws.
        card.SetSelected(general == ProfileService.AvatarOf(ProfileService.Data.avatarId));

        // Keeps the general of its own card, so each row's click saves that one; the overlay
        // closes only after the page shows the new avatar.
        void Choose()
        {
            ProfileService.SetAvatar($"{general}");
            RefreshIdentity();
            CloseAvatar();
        }
    }

    private void CloseAvatar() => avatarOverlay.Active = false;
}
