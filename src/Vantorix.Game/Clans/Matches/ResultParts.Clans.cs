namespace Vantorix.Game;

// The sections that the result of a match shows for clans.
public static partial class ResultParts
{
    public static readonly ResultPart ClanScore = new("UI/ClanScoreResult", order: 12)
    {
        ShouldShow = static match => match.Terms.Kind == MatchKind.PvP1vs1Clan && match.Gain != null,
    };

    public static readonly ResultPart ClanTour = new("UI/ClanTourResult", order: 12)
    {
        ShouldShow = static match => match.Terms.Kind == MatchKind.PvP1vs1ClanTour && match.Gain != null,
    };
}

/// <summary>The score between the two clans after this fight.</summary>
public sealed class ClanScoreResult : Component
{
    public ClanScoreView ScoreView = null!;

    protected override void Start()
    {
        ScoreView.GameObject.SetActive(false);
        OwnClanBattle.Changed.Add(Show);
        OwnClanBattle.RequestState();
    }

    protected override void OnDestroy() => OwnClanBattle.Changed.Remove(Show);

    void Show()
    {
        // The battle may have ended while its last fight was running.
        ClanBattleInfo? battle = OwnClanBattle.State?.CurrentBattle ?? OwnClanBattle.State?.PreviousBattle;
        if (battle == null)
            return;
        ScoreView.GameObject.SetActive(true);
        ScoreView.Show(battle);
    }
}

/// <summary>The wins of the player and the clan in this tour.</summary>
public sealed class ClanTourResult : Component
{
    public Text WinsText = null!;

    protected override void Start() =>
        ClanRequests.Send(
            new ReadClanTourLeaderboardsRequest(),
            answer =>
            {
                if (this.Exists())
                    WinsText.Value = Localize("clan_tour_result", answer.OwnScore.WinCount, answer.OwnClan.WinCount);
            }
        );
}
