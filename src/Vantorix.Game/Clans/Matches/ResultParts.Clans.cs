namespace Vantorix.Game;

public static partial class ResultParts
{
    public static readonly ResultPart ClanScore = new("UI/ResultClan", 12)
    {
        IsWanted = static match => match.Terms.kind == PVPType.PvP1vs1Clan && match.Gain != null,
    };

    public static readonly ResultPart ClanTour = new("UI/ResultTour", 12)
    {
        IsWanted = static match => match.Terms.kind == PVPType.PVP1vs1ClanTour && match.Gain != null,
    };
}

/// <summary>The score between the two clans after this fight.</summary>
public sealed class ResultClan : Component
{
    public ClanScoreView score = null!;

    protected override void Start()
    {
        score.GameObject.SetActive(false);
        ClanMatches.Changed.Add(Show);
        ClanMatches.Read();
    }

    protected override void OnDestroy() => ClanMatches.Changed.Remove(Show);

    void Show()
    {
        if ((ClanMatches.Now?.match ?? ClanMatches.Now?.last) is not { } match)
            return;
        score.GameObject.SetActive(true);
        score.Show(match);
    }
}

/// <summary>The wins of the player and the clan in this tour.</summary>
public sealed class ResultTour : Component
{
    public Text txtWins = null!;

    protected override void Start() =>
        GameRequests.SendClanRequest(
            new ReadTopClanTourRequest(),
            answer =>
            {
                if (this.IsAlive())
                    txtWins.Value = Localize("clan_tour_stands", answer.mine.winCount, answer.myClan.winCount);
            }
        );
}
