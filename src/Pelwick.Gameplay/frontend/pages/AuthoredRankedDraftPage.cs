/*
 * Bind reads the match already set up in GameSession and shows one of two layouts: solo where the
 * player has no ally, team where there is one. Both let the player choose through their own
 * AuthoredDraftOffers; the team layout also shows the ally's candidates and choice, which take no
 * clicks.
 */
namespace Pelwick.Gameplay;

/// <summary>The choice of a general for a ranked match, next to that of the player's ally where there is one.</summary>
public class AuthoredRankedDraftPage : AuthoredScenePage
{
    public Button backButton = null!;
    public Text summary = null!;

    public Node solo = null!;
    public AuthoredDraftOffers soloOffers = null!;
    public Text soloTitle = null!;
    public Text soloNote = null!;

    public Node team = null!;
    public AuthoredDraftOffers teamOffers = null!;
    public Text teamMode = null!;
    public Text allyPrompt = null!;
    public Text allyChoice = null!;
    public DraftCandidateView[] allyCandidates = null!;

    protected override void Bind()
    {
        backButton.OnClick(Open(GameSession.ModeSelectScene));

        // An ally seat of zero or less stands for no ally.
        var isSolo = GameSession.RankedAllySeat <= 0;
        var mode = GameSession.SelectedMode;
        // In Landlord mode the side follows from the ally: alone the player is the landlord, with
        // an ally a farmer. Other modes name no side.
        var part = mode != GameMode.Landlord ? "" : isSolo ? "地主 · " : "农民 · ";
        summary.Content = $"{RankedPages.ModeName(mode)} · 你是{part}{GameSession.SelectedLocalSeat}号位";
        solo.Active = isSolo;
        team.Active = !isSolo;
        if (isSolo)
            BindSolo();
        else
            BindTeam();
    }

    private void BindSolo()
    {
        var isLandlord = GameSession.SelectedMode == GameMode.Landlord;
        soloTitle.Content = isLandlord ? "本局地主出战" : "本局单人出战";
        soloNote.Content = isLandlord ? "两位农民将在开局后亮相" : "对手将在开局后亮相";
        soloOffers.Bind(rankedDraft: true, null);
    }

    private void BindTeam()
    {
        teamMode.Content = GameSession.SelectedMode == GameMode.Landlord ? "2v1" : ModeDefinition.Of(GameSession.SelectedMode).Label;
        teamOffers.Bind(rankedDraft: true, null);

        // Null while the ally has not chosen; the text then says that it is waiting.
        var choice = GameSession.RankedAllyGeneral;
        allyPrompt.Content = $"AI 队友 · {GameSession.RankedAllySeat}号位的四将候选";
        allyChoice.Content = $"AI 已锁定：{(choice is { } general ? GeneralCatalog.Get(general).Name : "等待选择")}";
        var offers = GameSession.RankedOffersForSeat(GameSession.RankedAllySeat);
        for (var i = 0; i < allyCandidates.Length; i++)
        {
            // With fewer offers than cards, the cards left over are bound to null: three offers
            // for four cards leave the last one without a general.
            GeneralId? offer = i < offers.Count ? offers[i] : null;
            allyCandidates[i].Bind(offer, available: true, null, null, showReroll: false, canReroll: false, ai: true);
            // The null test matters while nothing is chosen: a card without an offer would
            // otherwise equal the missing choice and look selected.
            allyCandidates[i].SetSelected(offer is not null && offer == choice, ai: true);
        }
    }
}
