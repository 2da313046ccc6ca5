namespace Vantorix.Game;

/// <summary>How far the player has come in the event that runs. Its name is part of every key, so each event begins at level 1.</summary>
public static class EventProgress
{
    public const int Levels = 20;

    /// <summary>Coins for the first win of each level.</summary>
    public static readonly int[] LevelAward = [100, 150, 200, 250, 300, 400, 500, 600, 750, 900, 1050, 1200, 1400, 1600, 1800, 2000, 2250, 2500, 2750, 3000];

    public static bool IsComplete => MGEncryptedData.GetInt("PassAll" + GAMESTATE.nameEvent) == 1;

    /// <summary>The level that is played next; the last one again and again once all are passed.</summary>
    public static int Next => Math.Clamp(DecodeData.Get("Level" + GAMESTATE.nameEvent, 1), 1, Levels);

    public static int Passed => IsComplete ? Levels : Next - 1;

    public static void Pass(int level)
    {
        if (level >= Levels)
            MGEncryptedData.SetInt("PassAll" + GAMESTATE.nameEvent, 1);
        else
            DecodeData.Set("Level" + GAMESTATE.nameEvent, Math.Max(level + 1, Next));
    }

    /// <summary>With the sub-event half as much again.</summary>
    public static int AwardOf(int level) => LevelAward[level - 1] * (ItemManager.GetSubEvent() == 1 ? 3 : 2) / 2;
}
