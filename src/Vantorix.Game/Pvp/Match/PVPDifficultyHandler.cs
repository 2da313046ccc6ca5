namespace Vantorix.Game;

/// <summary>What enemies may do in a match, wave by wave.</summary>
[Unbuilt("versus matches")]
public partial class PVPDifficultyHandler
{
    public bool IsEnemySwoopEnable(int wave) => true;
    public bool IsEnemyExploseEnable(int wave) => true;
    public bool IsEnemyMoveToPlayerEnable(int wave) => true;
}

[Unbuilt("versus matches")]
public static partial class PVPDifficultController
{
    public static void ChangePVPConfigHPAndSpeed(int waveCount, int leagueIndex, out int hpBonus, out int levelEndless) =>
        (hpBonus, levelEndless) = (0, waveCount);
}
