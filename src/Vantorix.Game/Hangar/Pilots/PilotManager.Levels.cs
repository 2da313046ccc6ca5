namespace Vantorix.Game;

// The experience and levels of pilots.
public partial class PilotManager
{
    /// <summary>Experience from each level to the next, with 0 for level 1.</summary>
    public static readonly int[] pilotExpRequire =
    [
        0,
        30,
        40,
        50,
        60,
        70,
        80,
        100,
        120,
        140,
        160,
        180,
        200,
        220,
        250,
        280,
        310,
        350,
        390,
        450,
    ];

    static IEnumerable<int> Owned =>
        Enumerable.Range(1, GameNumbers.MAX_PILOT).Where(static pilot => GetPilotUnlock(pilot) == 1);

    public static int GetTotalPilotOwned() => Owned.Count();

    /// <summary>Returns the highest level of the player's pilots, or 0 if there are none.</summary>
    public static int GetHighestPilotLevel() => Owned.Select(GetPilotLevel).DefaultIfEmpty().Max();

    public static int GetPilotEXP(int pilot) => DecodeData.Get(SaveKeys.PILOT_EXP + pilot);

    public static int GetPilotTotalExp(int level) => pilotExpRequire.Take(level).Sum();

    /// <summary>Returns the level, from 1 to 20.</summary>
    public static int GetPilotLevel(int pilot)
    {
        int level = pilotExpRequire.Length;
        while (level > 1 && GetPilotEXP(pilot) < GetPilotTotalExp(level))
            level--;
        return level;
    }

    /// <summary>Returns the experience gained since the start of the current level.</summary>
    public static int GetPilotEXPProgress(int pilot) => GetPilotEXP(pilot) - GetPilotTotalExp(GetPilotLevel(pilot));

    public static bool IsAtMaxLevel(int pilot) => GetPilotLevel(pilot) == pilotExpRequire.Length;

    /// <summary>Returns the progress towards the next level, from 0 to 1.</summary>
    public static float GetPilotProgress(int pilot) =>
        IsAtMaxLevel(pilot) ? 1 : (float)GetPilotEXPProgress(pilot) / pilotExpRequire[GetPilotLevel(pilot)];

    /// <summary>Returns the progress as "12/40", or a text that the pilot is at the highest level.</summary>
    public static string GetProgressText(int pilot) =>
        IsAtMaxLevel(pilot)
            ? Localize("pilot_max")
            : $"{GetPilotEXPProgress(pilot)}/{pilotExpRequire[GetPilotLevel(pilot)]}";

    public static void AddPilotEXP(int pilot, int value, string? bindingToken)
    {
        int levelBefore = GetPilotLevel(pilot);
        DecodeData.Set(SaveKeys.PILOT_EXP + pilot, GetPilotEXP(pilot).AddSaturated(value));
        if (GetPilotLevel(pilot) > levelBefore && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainPilot(
                pilot,
                GetPilotLevel(pilot),
                PilotSource.Upgrade,
                bindingToken
            );
    }
}
