namespace Vantorix.Game;

// The experience of ships, from battles and upgrades. The sum of the first ten ships sets the player's profile level.
public static partial class Inventory
{
    /// <summary>Experience for each limit level, power level and evolve stage of a ship.</summary>
    const int ExperiencePerLimit = 100;
    const int ExperiencePerPower = 40;
    const int ExperiencePerEvolve = 500;

    const int CountedShips = 10;
    const int MaxProfileLevel = 150;

    /// <summary>Experience for each owned skin, from skin 1.</summary>
    static readonly int[] ExperienceForSkins = [200, 400, 600, 800, 1000];

    public static int GetExpExpert(int ship) =>
        ExperiencePerLimit * Ships.Limit(ship)
        + ExperiencePerPower * Ships.Power(ship)
        + ExperiencePerEvolve * ItemManager.GetShipUnlockEvolve(ship)
        + ExperienceForSkins.Where((_, skin) => Skins.IsOwned(ship, skin + 1)).Sum()
        + DecodeData.Get(SaveKeys.EXPERT_EXP_SHIP + ship);

    /// <summary>Adds to the experience that the ship has gained in battles.</summary>
    public static void AddExpExpert(int ship, int value)
    {
        string key = SaveKeys.EXPERT_EXP_SHIP + ship;
        DecodeData.Set(key, DecodeData.Get(key).AddSaturated(value));
    }

    public static int GetUserProfileEXP() => Enumerable.Range(1, CountedShips).Sum(GetExpExpert);

    public static int GetUserProfileLevel() => LevelAt(GetUserProfileEXP());

    /// <summary>Returns the profile level, from 1 to 150.</summary>
    public static int LevelAt(int experience)
    {
        if (UserEXPManager.Table.Count == 0)
            return 1;
        int level = UserEXPManager.Table.FindIndex(row => row.exp > experience);
        return level < 0 ? MaxProfileLevel : Math.Clamp(level, 1, MaxProfileLevel);
    }

    /// <summary>Returns the progress towards the next level, from 0 to 1.</summary>
    public static float ProgressAt(int experience)
    {
        int level = LevelAt(experience);
        List<LevelUserEXP> table = UserEXPManager.Table;
        if (level >= MaxProfileLevel || level >= table.Count)
            return 1;
        int start = table[level - 1].exp;
        int end = table[level].exp;
        return (float)(experience - start) / (end - start);
    }
}
