using System.Globalization;

namespace Vantorix.Game;

/// <summary>A battle straight from the command line.</summary>
static class BattleOptions
{
    /// <summary>The scene to begin in; none without a level.</summary>
    public static string? Take(IReadOnlyDictionary<string, string> options)
    {
        if (Number(options, "level") is not { } level)
            return null;
        GameManager.levelScene = Math.Clamp(level, 1, SyncDataUtil.MAX_LEVEL);
        GameManager.difficultLevelCampaign = Math.Clamp(Number(options, "difficulty") ?? 0, 0, 2);
        ItemManager.startShip = Math.Clamp(Number(options, "ship") ?? 1, 1, SyncDataUtil.MAX_SHIP) - 1;
        return "Level";
    }

    /// <summary>The power that the ship is to start with.</summary>
    public static int? Power => Number(GameStart.Options, "power");

    /// <summary>The wave to begin with, from 1.</summary>
    public static int? Wave => Number(GameStart.Options, "wave");

    static int? Number(IReadOnlyDictionary<string, string> options, string name)
    {
        if (!options.TryGetValue(name, out string? text))
            return null;
        if (int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            return number;
        Log.Error($"--{name} needs a number, not \"{text}\"");
        return null;
    }
}
