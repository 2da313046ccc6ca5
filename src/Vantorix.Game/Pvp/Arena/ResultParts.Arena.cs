namespace Vantorix.Game;

public static partial class ResultParts
{
    public static readonly ResultPart Arena = new("UI/ResultArena", 5)
    {
        IsWanted = static match => match.Terms.kind == PVPType.PVPArena,
    };
}

/// <summary>Shows the state of the arena run below the result of a match.</summary>
public sealed class ResultArena : Component
{
    static readonly Color LostHeartColor = new(0.25f, 0.3f, 0.42f);

    public Image[] hearts = [];
    public Text txtWins = null!;
    public PrizeTag prize = null!;

    protected override void Start()
    {
        for (int i = 0; i < hearts.Length; i++)
            hearts[i].Color = i < ArenaRun.Hearts ? Color.White : LostHeartColor;
        txtWins.Value = Localize("arena_note", ArenaRun.Wins);
        prize.Show(ArenaRun.PrizeOf(ArenaRun.Wins, ArenaRun.Hearts));
    }
}
