namespace Vantorix.Game;

/// <summary>Shows the medal for the player's match points, its stars, and the progress to the next star.</summary>
public sealed class MatchStanding : Component
{
    static readonly string[] Medals = ["bronze", "silver", "gold", "platinum", "diamond"];

    public Image medal = null!;
    public Image[] stars = [];
    public Text txtPoints = null!;
    public Meter bar = null!;

    /// <summary>The points currently shown.</summary>
    public int Points { get; private set; }

    public static Sprite MedalOf(int points) =>
        Sprite.Load("icons/league-" + Medals[(int)MatchLevels.BadgeOf(points) - 1]);

    /// <summary>Returns how many of the medal's three stars are lit.</summary>
    public static int StarsOf(int points) =>
        MatchLevels.Of(points) is > 0 and var level ? (level - 1) % MatchLevels.StarsEach + 1 : 0;

    protected override void Wake() => Show(DecodeData.Get(SaveKeys.PVP_POINT));

    public void Show(int points)
    {
        Points = points;
        medal.Sprite = MedalOf(points);
        int lit = StarsOf(points);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < lit ? "ui/star-on" : "ui/star-off");
        txtPoints.Value = Localize("match_points", Number(points));
        (int from, int to) = MatchLevels.StretchOf(points);
        int done = points - from;
        int needed = to - from;
        bool isHighestLevel = needed == 0;
        bar.Show(
            isHighestLevel ? 1 : done / (float)needed,
            isHighestLevel ? "" : $"{Number(done)} / {Number(needed)}",
            "gold"
        );
    }
}
