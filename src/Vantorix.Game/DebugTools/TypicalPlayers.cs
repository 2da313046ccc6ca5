namespace Vantorix.Game;

/// <summary>The home screen of somebody who has come that far without paying: --scene Player12, --scene Player60…</summary>
public static class TypicalPlayers
{
    /// <summary>Of each owned ship its power and its limit, then the talents.</summary>
    static readonly (int Level, int[] Powers, int[] Limits, int Talents)[] Fleets =
    [
        (1, [0], [0], 0),
        (5, [2, 4, 1], [0, 0, 0], 8),
        (8, [3, 4, 1], [0, 0, 0], 12),
        (12, [5, 4, 3, 8], [1, 1, 1, 1], 19),
        (20, [9, 5, 4, 9, 9], [3, 1, 1, 2, 3], 33),
        (22, [9, 5, 4, 9, 12], [3, 1, 1, 2, 3], 35),
        (40, [9, 7, 4, 9, 16, 4, 9], [3, 2, 2, 2, 3, 1, 3], 47),
        (60, [14, 9, 4, 9, 16, 7, 19, 7], [3, 2, 2, 2, 3, 2, 4, 2], 58),
        (80, [14, 9, 9, 9, 16, 9, 24, 9], [4, 2, 2, 2, 3, 3, 4, 3], 66),
        (100, [14, 9, 9, 9, 16, 12, 24, 21], [4, 3, 3, 3, 3, 3, 4, 3], 73),
        (120, [14, 16, 14, 14, 18, 14, 24, 25], [4, 3, 3, 3, 3, 3, 4, 3], 81),
        (150, [14, 22, 19, 14, 19, 19, 24, 30], [4, 4, 3, 3, 3, 4, 4, 4], 91),
        (180, [14, 30, 30, 24, 19, 19, 24, 30], [5, 4, 4, 4, 4, 4, 4, 4], 103),
    ];

    /// <summary>Levels that half an hour a day reaches.</summary>
    const int LevelsADay = 2;

    public static void Register()
    {
        foreach (int level in Fleets.Select(static fleet => fleet.Level))
        {
            Scenes.Register("Player" + level, () =>
            {
                Become(level);
                Meet(level);
                Scenes.Load("Home");
            });
        }
    }

    /// <summary>Only the newest thing on the home screen is still news.</summary>
    static void Meet(int level)
    {
        foreach (HomeWay way in HomeWays.All.Where(way => way.Introduced < level).OrderBy(static way => way.Introduced).SkipLast(1))
            UIHomeButton.SetStageShow(way.Introduced, 1);
    }

    /// <summary>With the ships of the last row that he has reached, on their way to the next one.</summary>
    public static void Become(int level)
    {
        int row = Array.FindLastIndex(Fleets, fleet => fleet.Level <= level);
        (int from, int[] powers, int[] limits, int talents) = Fleets[row];
        (int to, int[] nextPowers, _, int nextTalents) = Fleets[Math.Min(row + 1, Fleets.Length - 1)];
        int Grown(int now, int later) => to > from ? now + (later - now) * (level - from) / (to - from) : now;
        powers = [.. powers.Zip(nextPowers, Grown)];
        talents = Grown(talents, nextTalents);
        DecodeData.Set(GAMESTATE.LEVEL, level);
        MGEncryptedData.SetInt("DayTotalPlay", 1 + level / LevelsADay);
        for (int passed = 1; passed < level; passed++)
            DecodeData.Set(GAMESTATE.PASS_CAMPAIGN + passed, passed % 3 == 0 ? 2 : 1);
        for (int ship = 1; ship <= powers.Length; ship++)
        {
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
            DecodeData.Set(GAMESTATE.POWER_UP_SHIP2 + ship, powers[ship - 1]);
            DecodeData.Set(GAMESTATE.LIMIT_POWER2 + ship, limits[ship - 1]);
        }
        for (int talent = 0; talent < talents; talent++)
            ItemManager.SetTalentLevel((TalentID)(talent % (SyncDataUtil.MAX_TALENT - 1)), 1, TalentSource.NONE, null);
        DecodeData.Set(GAMESTATE.LEVEL_BOSS, (level - 1) / BossRecord.LevelsEach * BossRecord.LevelsEach);
        for (int drone = 1; drone <= level / 20; drone++)
            ItemManager.SetMiniShip(drone);
        Inventory.SetExpExpert(1, UserEXPManager.Table[talents].exp);
        ItemManager.UpdateCP(false, false);
        Rewards.Grant(TypeRewardAll.GOLD, 3000 * level, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 5 * level, TransactionSource.Cheat, null);
    }
}
