namespace Vantorix.Game;

// How far pilots have come.
public partial class PilotManager
{
    /// <summary>The experience of each step, level 1 first.</summary>
    public static readonly int[] pilotExpRequire = [0, 30, 40, 50, 60, 70, 80, 100, 120, 140, 160, 180, 200, 220, 250, 280, 310, 350, 390, 450];

    static IEnumerable<int> Owned => Enumerable.Range(1, GameNumbers.MAX_PILOT).Where(static pilot => GetPilotUnlock(pilot) == 1);

    public static int GetTotalPilotOwned() => Owned.Count();

    /// <summary>0 with no pilot.</summary>
    public static int GetHighestPilotLevel() => Owned.Select(GetPilotLevel).DefaultIfEmpty().Max();

    public static int GetPilotEXP(int pilot) => DecodeData.Get(GAMESTATE.PILOT_EXP + pilot);

    public static int GetPilotTotalExp(int level) => pilotExpRequire.Take(level).Sum();

    /// <summary>1 to 20.</summary>
    public static int GetPilotLevel(int pilot)
    {
        int level = pilotExpRequire.Length;
        while (level > 1 && GetPilotEXP(pilot) < GetPilotTotalExp(level))
            level--;
        return level;
    }

    /// <summary>What was gathered since the level began.</summary>
    public static int GetPilotEXPProgress(int pilot) => GetPilotEXP(pilot) - GetPilotTotalExp(GetPilotLevel(pilot));

    public static bool IsAtTop(int pilot) => GetPilotLevel(pilot) == pilotExpRequire.Length;

    /// <summary>How far the level is done, 0 to 1.</summary>
    public static float GetPilotProgress(int pilot) => IsAtTop(pilot) ? 1 : (float)GetPilotEXPProgress(pilot) / pilotExpRequire[GetPilotLevel(pilot)];

    /// <summary>"12/40", or that there is no more to learn.</summary>
    public static string GetProgressText(int pilot) =>
        IsAtTop(pilot) ? Say("pilot_max") : $"{GetPilotEXPProgress(pilot)}/{pilotExpRequire[GetPilotLevel(pilot)]}";

    public static void AddPilotEXP(int pilot, int value, string? bindingToken)
    {
        int before = GetPilotLevel(pilot);
        DecodeData.Set(GAMESTATE.PILOT_EXP + pilot, GetPilotEXP(pilot).AddSaturated(value));
        if (GetPilotLevel(pilot) > before && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainPilot(pilot, GetPilotLevel(pilot), PilotSource.Upgrade, bindingToken);
    }
}
