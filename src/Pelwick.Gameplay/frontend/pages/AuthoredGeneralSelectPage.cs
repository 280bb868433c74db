namespace Pelwick.Gameplay;

/// <summary>The choice of a general for the eight-seat identity match, where the lord chooses first, and for the friend
/// room.</summary>
public partial class AuthoredGeneralSelectPage : AuthoredScenePage
{
    public FreeGeneralPickerView freePicker = null!;
    public Node militaryRoot = null!;
    public MilitaryView lordView = null!;
    public MilitaryView otherView = null!;

    private MilitaryView? activeMilitary;
    private bool localLord;

    protected override void Bind()
    {
        var isMilitary = GameSession.SelectedMode == GameMode.JunZheng;
        militaryRoot.Active = isMilitary;
        lordView.Root.Active = otherView.Root.Active = false;
        freePicker.Node.Active = !isMilitary;
        if (isMilitary)
            BindMilitary();
        else
            BindFree();
        Node.Get<ReleaseViewport>()?.Refresh();
    }

    public void ShowDetail(GeneralId general)
    {
        var view = activeMilitary!;
        var definition = GeneralCatalog.Get(general);
        view.Portrait.Node.Active = true;
        BattlePortraits.BindGeneral(view.Portrait, general);
        if (view.PortraitGround.Exists())
        {
            view.PortraitGround.Node.Active = true;
            view.PortraitGround.Color = FactionCatalog.ColorOf(definition.Faction);
        }
        view.Name.Content = definition.Name;
        if (!localLord)
            return;
        view.Meta.Content = $"{definition.Faction} · 主公 · {definition.MaxHp} 体力";
        view.Skill.Content = GeneralCatalog.GetSkills(general) is [var first, ..]
            ? $"武将特点  {first.Name}：{first.Description}"
            : "武将特点  本局主公出战武将";
    }

    private void BindMilitary()
    {
        var seat = Math.Clamp(GameSession.SelectedLocalSeat, 1, 8);
        var role = GameSession.PreparedIdentityRoles.ElementAtOrDefault(seat - 1);
        localLord = role == Role.Lord;
        var view = activeMilitary = localLord ? lordView : otherView;
        view.Root.Active = true;
        view.Back.Clicked = Open(GameSession.ModeSelectScene);

        var identity = role == Role.None ? "待分配" : $"<color={RoleRules.RoleColorHex(role)}>{RoleRules.RoleName(role)}</color>";
        view.Identity.Content = $"你是 {seat} 号位\n身份：{identity}";
        view.Role.Content = $"身份：{identity}";
        view.Role.Node.Active = true;
        if (view.Instruction != view.Role)
        {
            view.Instruction.Node.Active = true;
            view.Instruction.Content = localLord ? "从本局随机出现的武将中选择一位作为你的主公武将" : "从本局随机出现的武将中选择一位";
        }
        view.ConfirmCaption.Content = localLord ? "确认主公武将" : "确认出战";

        view.PortraitTitle.Content = "主公已选武将";
        view.PortraitTitle.Node.Active = !localLord;
        view.Name.Content = localLord ? "请选择武将" : "等待主公选将";
        view.Meta.Content = localLord ? "点击左侧候选查看详情" : "本局主公已选择此武将";
        view.Skill.Content = "";
        view.Skill.Node.Active = localLord;
        view.Portrait.Node.Active = false;
        if (view.PortraitGround.Exists())
            view.PortraitGround.Node.Active = false;

        if (!localLord && GameSession.GeneralForBattleSeat(1) is { } lord)
            ShowDetail(lord);
        view.Offers.Bind(rankedDraft: false, localLord ? ShowDetail : null);
    }

    /// <summary>Among all generals that the player owns.</summary>
    private void BindFree()
    {
        var seat = GameSession.SelectedLocalSeat;
        var isIdentity = GameSession.SelectedMode == GameMode.FriendRoom && FriendRoomState.PlayMode == RoomPlayMode.Identity;
        var role = isIdentity ? GameSession.PreparedIdentityRoles.ElementAtOrDefault(seat - 1) : Role.None;
        localLord = role == Role.Lord;
        GeneralId? lord = isIdentity && !localLord ? GameSession.GeneralForBattleSeat(1) : null;

        var pool = GeneralCatalog.CreateSelectablePool().FindAll(ProfileService.HasGeneral);
        // Two of the same general meet only where the player has asked for it.
        if (lord is { } drawn && GameSession.ExplicitFriendRoomGeneralForSeat(1) is null)
            pool.Remove(drawn);

        var part = isIdentity ? $"身份：<color={RoleRules.RoleColorHex(role)}>{RoleRules.RoleName(role)}</color>"
            : !LandlordRules.IsMode(GameSession.SelectedMode) ? "自由选将"
            : seat == 1 ? "身份：地主"
            : "身份：农民";
        freePicker.Show("好友房选将", $"{FriendRoomDraftPage.ModeName()} · {seat}号位 · {part}",
            localLord ? "你是主公 · 先选择出战武将，其他身份随后选将"
                : isIdentity ? "主公已选将  →  查看主公武将  →  选择你的武将"
                : "从已拥有的武将中自由选择一位，确认后开始对局",
            isIdentity ? "好友房 · 已拥有武将自由选将 · 主公先选 · 结算时揭晓全员身份" : "好友房 · 已拥有武将自由选将 · 确认武将后进入对局",
            pool, GameSession.SelectedGeneral, localLord ? "确认主公武将" : "确认出战",
            confirmed: Confirm, closed: Open(GameSession.FriendRoomScene), changed: general => GameSession.SelectedGeneral = general,
            lord: lord, localLord: localLord);
    }

    private static void Confirm(GeneralId general)
    {
        if (!ProfileService.HasGeneral(general))
            return;
        GameSession.SelectedGeneral = general;
        GameSession.StartBattle();
    }

    /// <summary>What the page shows to a lord, or to everybody else.</summary>
    public sealed class MilitaryView : Component
    {
        public Node Root = null!;
        public Button Back = null!;
        public Text Identity = null!;
        public Text Role = null!;
        public Text Instruction = null!;
        public Text ConfirmCaption = null!;
        public AuthoredDraftOffers Offers = null!;
        public Image Portrait = null!;
        public Text PortraitTitle = null!;
        public Text Name = null!;
        public Text Meta = null!;
        public Text Skill = null!;

        /// <summary>Takes the colour of the general's faction.</summary>
        public Image? PortraitGround;
    }
}
