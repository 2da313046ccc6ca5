namespace Vantorix.Game;

// The experience of ships, from battles and upgrades. The sum of the first ten ships sets the player's profile level.
public static partial class Inventory
{
    const int ExperiencePerLimitLevel = 100;
    const int ExperiencePerPowerLevel = 40;
    const int ExperiencePerEvolveStage = 500;

    const int ShipsCountedForProfile = 10;
    const int MaxProfileLevel = 150;

    public static int GetShipExperience(int ship) =>
        ExperiencePerLimitLevel * Ships.GetLimitLevel(ship)
        + ExperiencePerPowerLevel * Ships.GetPowerLevel(ship)
        + ExperiencePerEvolveStage * PlayerHangar.GetEvolveStage(ship)
        + SkinKind.All.Where((_, index) => Skins.IsOwned(ship, index + 1)).Sum(static skin => skin.Experience)
        + ProtectedData.Get(SaveKeys.ShipExpertExperience + ship);

    /// <summary>Adds to the experience that the ship has gained in battles.</summary>
    public static void AddBattleExperience(int ship, int value)
    {
        string key = SaveKeys.ShipExpertExperience + ship;
        ProtectedData.Set(key, ProtectedData.Get(key).AddSaturated(value));
    }

    public static int GetProfileExperience() => Enumerable.Range(1, ShipsCountedForProfile).Sum(GetShipExperience);

    public static int GetProfileLevel() => CalculateProfileLevel(GetProfileExperience());

    /// <summary>Returns the profile level, from 1 to 150.</summary>
    public static int CalculateProfileLevel(int experience)
    {
        if (PilotLevelTable.CurrentLevels.Count == 0)
            return 1;
        int level = PilotLevelTable.CurrentLevels.FindIndex(row => row.Exp > experience);
        return level < 0 ? MaxProfileLevel : Math.Clamp(level, 1, MaxProfileLevel);
    }

    /// <summary>Returns the progress towards the next level, from 0 to 1.</summary>
    public static float CalculateProfileLevelProgress(int experience)
    {
        int level = CalculateProfileLevel(experience);
        List<PilotLevel> table = PilotLevelTable.CurrentLevels;
        if (level >= MaxProfileLevel || level >= table.Count)
            return 1;
        int start = table[level - 1].Exp;
        int end = table[level].Exp;
        return (float)(experience - start) / (end - start);
    }
}
