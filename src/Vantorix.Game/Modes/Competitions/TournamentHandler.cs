/*
 * Keeps tournament state in plain fields, while the methods have empty bodies: calling Init or
 * GenerateLevel adds nothing to levels, which starts empty and holds only what other code puts
 * there.
 */
namespace Vantorix.Game;

[Unbuilt("tournaments")]
public partial class TournamentHandler : Component
{
    public static bool checkUpdate;
    public static int RequireGoldOrCrystal;

    public static void UpdateOnlyTournamentDetail() { }
}

/// <summary>A wave of a tournament.</summary>
public sealed class TourLevelInfo
{
    public string levelName = "";
    public int enemyHP, bossHP;
}

[Unbuilt("tournaments")]
public partial class TournamentLevelGenerator : TSingleton<TournamentLevelGenerator>
{
    public readonly List<TourLevelInfo> levels = [];

    public void Init(int cPRange) { }

    public void GenerateLevel() { }
}
