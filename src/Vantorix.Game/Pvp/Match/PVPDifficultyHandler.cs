namespace Vantorix.Game;

/// <summary>What enemies may do in a match, wave by wave.</summary>
[Unbuilt("versus matches")]
public partial class PVPDifficultyHandler
{
    public bool IsEnemySwoopEnable(int wave) => true;
    public bool IsEnemyExploseEnable(int wave) => true;
    public bool IsEnemyMoveToPlayerEnable(int wave) => true;
}

/// <summary>How much health enemies gain from wave to wave.</summary>
public static partial class PVPDifficultController
{
    public static void ChangePVPConfigHPAndSpeed(int waveCount, int leagueIndex, out int hpBonus, out int levelEndless) =>
        (hpBonus, levelEndless) = (Math.Max(1, (PvPLevelGenerator.Instance.League + 1) * (waveCount + 1)), waveCount);
}
