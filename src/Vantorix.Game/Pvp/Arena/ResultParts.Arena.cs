/*
 * Adds an arena panel to the results of arena matches, filled once in Start from the current
 * ArenaRun values.
 */
namespace Vantorix.Game;

public static partial class ResultParts
{
    public static readonly ResultPart Arena = new("UI/ArenaResultPanel", order: 5)
    {
        ShouldShow = static match => match.Terms.Kind == MatchKind.Arena,
    };
}

/// <summary>Shows the state of the arena run below the result of a match.</summary>
public sealed class ArenaResultPanel : Component
{
    static readonly Color LostHeartColor = new(0.25f, 0.3f, 0.42f);

    public Image[] Hearts = [];
    public Text WinsText = null!;
    public PrizeTag Prize = null!;

    protected override void Start()
    {
        for (int i = 0; i < Hearts.Length; i++)
            Hearts[i].Color = i < ArenaRun.Hearts ? Color.White : LostHeartColor;
        WinsText.Value = Localize("arena_note", ArenaRun.Wins);
        // Hearts affect the prize only at twelve wins; below that, GetPrize looks at the wins
        // alone.
        Prize.Show(ArenaRun.GetPrize(ArenaRun.Wins, ArenaRun.Hearts));
    }
}
