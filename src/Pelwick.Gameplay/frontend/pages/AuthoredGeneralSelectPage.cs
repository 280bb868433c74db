/*
 * Bind splits by game mode: the friend room gets the free picker, the identity match one of two
 * MilitaryViews. BindMilitary picks the view by the local player's role and keeps it in
 * activeMilitary, which the other methods write to. A lord's view follows the candidate he points
 * out through ShowDetail and ShowNobody; everybody else sees the general that the lord has taken.
 */
namespace Pelwick.Gameplay;

/// <summary>The choice of a general for the eight-seat identity match, where the lord chooses first, and for the friend
/// room.</summary>
public partial class AuthoredGeneralSelectPage : AuthoredScenePage
{
    public FreeGeneralPickerView freePicker = null!;
    public Node militaryRoot = null!;
    public MilitaryView lordView = null!;
    public MilitaryView otherView = null!;

    /// <summary>
    /// Stays null in the friend room. ShowDetail, ShowNobody and Explain need it, so they may run
    /// only after BindMilitary has set it.
    /// </summary>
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
            FriendRoomDraftPage.OfferOwn(freePicker);
        // Comes last, because LayoutControl finds its nodes only once a view is active.
        Node.Get<ReleaseViewport>()?.Refresh();
    }

    public void ShowDetail(GeneralId general)
    {
        var view = activeMilitary!;
        var definition = GeneralCatalog.Get(general);
        view.Portrait.Node.Active = true;
        BattlePortraits.BindGeneral(view.Portrait, general, isOthers: !localLord);
        if (view.PortraitGround.Exists())
        {
            view.PortraitGround.Node.Active = true;
            view.PortraitGround.Color = FactionCatalog.ColorOf(definition.Faction);
        }
        view.Name.Content = definition.Name;
        Explain(general);
        // Others keep the Meta line that ShowNobody wrote, which already says that the lord chose
        // this general; their Skill text is switched off. That is why ShowNobody has to run before
        // this method.
        if (!localLord)
            return;
        view.Meta.Content = $"{definition.Faction} · 主公 · {definition.MaxHp} 体力";
        // Takes the first skill only; a general without skills gets a general sentence instead.
        view.Skill.Content = GeneralCatalog.GetSkills(general) is [var first, ..]
            ? $"武将特点  {first.Name}：{first.Description}"
            : "武将特点  本局主公出战武将";
    }

    private void BindMilitary()
    {
        // Seats count from 1 and the role list from 0: seat 3 reads entry 2. The clamp turns a
        // seat of 0 into 1, and a list that is too short yields the default role instead of an
        // exception.
        var seat = Math.Clamp(GameSession.SelectedLocalSeat, 1, 8);
        var role = GameSession.PreparedIdentityRoles.ElementAtOrDefault(seat - 1);
        localLord = role == Role.Lord;
        var view = activeMilitary = localLord ? lordView : otherView;
        view.Root.Active = true;
        view.Back.OnClick(Open(GameSession.ModeSelectScene));

        var identity = role == Role.None ? "待分配" : $"<color={RoleRules.RoleColorHex(role)}>{RoleRules.RoleName(role)}</color>";
        view.Identity.Content = $"你是 {seat} 号位\n身份：{identity}";
        view.Role.Content = $"身份：{identity}";
        view.Role.Node.Active = true;
        // A view may use one text for both role and instruction. Writing the instruction then
        // would wipe out the identity set above.
        if (view.Instruction != view.Role)
        {
            view.Instruction.Node.Active = true;
            view.Instruction.Content = localLord ? "从本局随机出现的武将中选择一位作为你的主公武将" : "从本局随机出现的武将中选择一位";
        }
        view.ConfirmCaption.Content = localLord ? "确认主公武将" : "确认出战";

        view.PortraitTitle.Content = "主公已选武将";
        view.PortraitTitle.Node.Active = !localLord;
        view.Skill.Node.Active = localLord;

        ShowNobody();
        // Seat 1 is the lord's. While he has no general, the waiting text from ShowNobody remains.
        if (!localLord && GameSession.GeneralForBattleSeat(1) is { } lord)
            ShowDetail(lord);
        // Only a lord's offers drive the detail area. For others it shows the lord's general,
        // which their own candidates must not replace.
        view.Offers.Bind(rankedDraft: false, localLord ? ShowDetail : null, localLord ? ShowNobody : null);
    }

    private void ShowNobody()
    {
        var view = activeMilitary!;
        view.Name.Content = localLord ? "请选择武将" : "等待主公选将";
        view.Meta.Content = localLord ? "点击左侧候选查看详情" : "本局主公已选择此武将";
        view.Skill.Content = "";
        Explain(null);
        view.Portrait.Node.Active = false;
        if (view.PortraitGround.Exists())
            view.PortraitGround.Node.Active = false;
    }

    /// <summary>The lord explains himself under the pointer, where the offers do.</summary>
    private void Explain(GeneralId? lord)
    {
        var view = activeMilitary!;
        // Follows the pointer over the parent of the name, which must therefore exist. GetOrAdd
        // reuses the note already there, as this runs with every change of general; a null lord
        // shows no skills.
        view.Name.Node.Parent!.GetOrAdd<HoverNote>().Follow(isPointed => view.Offers.skills?.Show(isPointed ? lord : null));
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
