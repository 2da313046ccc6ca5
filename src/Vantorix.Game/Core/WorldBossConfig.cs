namespace Vantorix.Game;

/// <summary>The boss that all players of the world fight together.</summary>
public class WorldBossConfig
{
    public int id, currHp, startHp, bossType;
}

public partial class GAMESTATE
{
    public static WorldBossConfig? bossWorld;
}
