/*
 * Keeps two choices of faction and ownership: applied, which the collection shows, and draft,
 * which the buttons change. Every change of the draft redraws the buttons and asks the page's
 * counting callback how many generals would remain. Apply turns the draft into the applied choice
 * and calls the page. Bind must run first, since it supplies both callbacks.
 */
namespace Pelwick.Gameplay;

/// <summary>Narrows the collection of generals. It counts what would be left, and changes nothing before it is applied.</summary>
public sealed class AuthoredGeneralFilterView : Component
{
    /// <summary>One for each button; the empty one stands for all.</summary>
    public static readonly string[] Factions = ["", "古", "萌", "牢", "日", "AI", "兽", "黄", "神", "人"];

    /// <summary>
    /// The choice that narrows nothing. Tuples compare by value, so comparing with it tells whether
    /// a filter is on.
    /// </summary>
    private static readonly (string Faction, int Ownership) Everybody = ("", 0);

    public Button openButton = null!;
    public Button dismissButton = null!;
    public Button closeButton = null!;
    public Button applyButton = null!;
    public Button resetButton = null!;
    public Node overlay = null!;
    public Text resultCount = null!;
    public Node activeIndicator = null!;

    [Count(10)]
    public Button[] factionButtons = null!;
    [Count(3)]
    public Button[] ownershipButtons = null!;
    public Picture tabOff = null!;
    public Picture tabOn = null!;

    private (string Faction, int Ownership) applied = Everybody;
    private (string Faction, int Ownership) draft = Everybody;
    private Action<string, int>? apply;
    private Func<string, int, int>? count;

    public void Bind(Action<string, int> onApply, Func<string, int, int> getCount)
    {
        RequireReferences("General filter view references are incomplete.");
        (apply, count) = (onApply, getCount);
        openButton.OnClick(Open);
        dismissButton.OnClick(Close);
        closeButton.OnClick(Close);
        applyButton.OnClick(Apply);
        resetButton.OnClick(ResetDraft);
        // Replaces one half of the draft and keeps the other: with ownership 2 chosen, a click on
        // the second faction gives 古 and still 2.
        factionButtons.OnClick(i => Draft(draft with { Faction = Factions[i] }));
        ownershipButtons.OnClick(i => Draft(draft with { Ownership = i }));
        for (var i = 0; i < Factions.Length; i++)
            FactionMark.Show(factionButtons[i].Node, Factions[i]);
        activeIndicator.Active = applied != Everybody;
        Close();
    }

    public void Open()
    {
        DerivedSkillLinks.ClosePopup();
        overlay.Active = true;
        // Starts from what is applied, so choices that were dismissed without applying are dropped
        // here.
        Draft(applied);
    }

    public void Close() => overlay.Active = false;

    public void ResetDraft() => Draft(Everybody);

    public void Apply()
    {
        // Stored before the page is called, so that the callback and the indicator work from the
        // same choice.
        applied = draft;
        apply!(applied.Faction, applied.Ownership);
        activeIndicator.Active = applied != Everybody;
        Close();
    }

    /// <summary>
    /// Keeps the overlay from standing open when the component is enabled again.
    /// </summary>
    protected override void OnDisable() => Close();

    private void Draft((string Faction, int Ownership) choice)
    {
        draft = choice;
        for (var i = 0; i < factionButtons.Length; i++)
            factionButtons[i].Mark(Factions[i] == draft.Faction, tabOn, tabOff, GameUiTheme.WarmWhite);
        for (var i = 0; i < ownershipButtons.Length; i++)
            ownershipButtons[i].Mark(i == draft.Ownership, tabOn, tabOff, GameUiTheme.WarmWhite);
        resultCount.Content = $"符合条件：{count!(draft.Faction, draft.Ownership)} 名武将";
    }
}
