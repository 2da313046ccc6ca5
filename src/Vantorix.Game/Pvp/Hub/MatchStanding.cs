namespace Vantorix.Game;

/// <summary>Shows the league for the player's match points, its stars, and the progress to the next star.</summary>
public sealed class MatchStanding : Component
{
    /// <summary>Names of the leagues in their sprites, in the order of <see cref="MatchLeague"/>.</summary>
    static readonly string[] LeagueNames = ["bronze", "silver", "gold", "platinum", "diamond"];

    public Image LeagueImage = null!;
    public Image[] Stars = [];
    public Text PointsText = null!;
    public Meter ProgressBar = null!;

    /// <summary>The points currently shown.</summary>
    public int ShownPoints { get; private set; }

    public static Sprite GetLeagueIcon(int points) =>
        Sprite.Load("icons/league-" + LeagueNames[(int)MatchPointLevels.GetLeague(points) - 1]);

    /// <summary>Returns how many of the league's three stars are lit.</summary>
    public static int GetStarCount(int points)
    {
        int level = MatchPointLevels.GetLevel(points);
        return level > 0 ? (level - 1) % MatchPointLevels.LevelsPerLeague + 1 : 0;
    }

    protected override void Wake() => Show(ProtectedData.Get(SaveKeys.PvpPoints));

    public void Show(int points)
    {
        ShownPoints = points;
        LeagueImage.Sprite = GetLeagueIcon(points);
        int lit = GetStarCount(points);
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < lit ? "ui/star-on" : "ui/star-off");
        PointsText.Value = Localize("match_points", FormatNumber(points));
        (int from, int to) = MatchPointLevels.GetPointRange(points);
        int done = points - from;
        int needed = to - from;
        bool isHighestLevel = needed == 0;
        ProgressBar.Show(
            isHighestLevel ? 1 : done / (float)needed,
            isHighestLevel ? "" : $"{FormatNumber(done)} / {FormatNumber(needed)}",
            "gold"
        );
    }
}
