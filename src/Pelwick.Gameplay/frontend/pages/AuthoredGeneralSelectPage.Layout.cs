/*
 * Hands out, by string key, the nodes of the identity match that a layout may move. The answers
 * come from activeMilitary, so they exist only after BindMilitary has chosen a view.
 */
namespace Pelwick.Gameplay;

// What the wide layout of phones moves.
public partial class AuthoredGeneralSelectPage
{
    public Node? MilitaryLayoutRoot => activeMilitary.Exists() && GameSession.SelectedMode == GameMode.JunZheng ? militaryRoot : null;

    /// <summary>
    /// The lord's keys and the others' keys exclude each other through localLord: for a lord,
    /// OtherIdentityCandidateArea gives null although the node behind it is the same kind of area.
    /// Unknown keys give null too, so callers must expect it.
    /// </summary>
    public Node? LayoutControl(string key) => !activeMilitary.Exists() || !militaryRoot.Exists() ? null : key switch
    {
        "HeaderShade" => militaryRoot.At("Header"),
        "HeaderGoldRule" => militaryRoot.At("Header/HeaderGoldRule"),
        "ModeDescription" => militaryRoot.At("Footer/Description"),
        "ModeDescriptionBar" => militaryRoot.At("Footer"),
        "IdentitySummary" => activeMilitary.Identity.Node,
        "Selection" => activeMilitary.Offers.selection.Node,
        "Instruction" => activeMilitary.Instruction.Node,
        "LordIdentityBanner" when localLord => activeMilitary.Role.Node.Parent,
        "LordCandidateArea" when localLord => activeMilitary.Offers.Node,
        "LordSelectedDetails" when localLord => activeMilitary.Name.Node.Parent,
        "ConfirmLord" when localLord => activeMilitary.Offers.ConfirmLayout,
        "OtherIdentityCandidateArea" when !localLord => activeMilitary.Offers.Node,
        "OtherIdentityLordSelected" when !localLord => activeMilitary.Name.Node.Parent,
        "ConfirmOtherIdentity" when !localLord => activeMilitary.Offers.ConfirmLayout,
        _ => null,
    };
}
