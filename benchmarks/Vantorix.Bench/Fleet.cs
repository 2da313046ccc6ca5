/*
 * Holds a table of typical possessions by campaign level and writes a chosen row into the save
 * data. A caller picks a row with At or Newcomer and then calls Own, which overwrites the values
 * of the ships in that row.
 */
using Vantorix.Game;

/// <summary>What a player who flies half an hour a day owns when he reaches a level: the power and the limit of each ship, and his talents.</summary>
sealed record Fleet(int Level, int[] Powers, int[] Limits, int Talents)
{
    const int DrawnTalents = 12;

    static readonly Fleet[] ByLevel =
    [
        new(1, [0], [0], 0),
        new(5, [2, 4, 1], [0, 0, 0], 8),
        new(10, [5, 4, 3, 8], [1, 1, 1, 1], 19),
        new(20, [9, 5, 4, 9, 9], [3, 1, 1, 2, 3], 33),
        new(40, [9, 7, 4, 9, 16, 4, 9], [3, 2, 2, 2, 3, 1, 3], 47),
        new(60, [14, 9, 4, 9, 16, 7, 19, 7], [3, 2, 2, 2, 3, 2, 4, 2], 58),
        new(80, [14, 9, 9, 9, 16, 9, 24, 9], [4, 2, 2, 2, 3, 3, 4, 3], 66),
        new(100, [14, 9, 9, 9, 16, 12, 24, 21], [4, 3, 3, 3, 3, 3, 4, 3], 73),
        new(120, [14, 16, 14, 14, 18, 14, 24, 25], [4, 3, 3, 3, 3, 3, 4, 3], 81),
        new(150, [14, 22, 19, 14, 19, 19, 24, 30], [4, 4, 3, 3, 3, 4, 4, 4], 91),
        new(180, [14, 30, 30, 24, 19, 19, 24, 30], [5, 4, 4, 4, 4, 4, 4, 4], 103),
    ];

    /// <summary>
    /// Takes the last row that is not above the level, so 30 gives the row for 20. This needs rows
    /// in ascending order and a level of at least 1.
    /// </summary>
    public static Fleet At(int level) => Array.FindLast(ByLevel, fleet => fleet.Level <= level)!;

    public static Fleet Newcomer => ByLevel[0];

    public void Own()
    {
        for (int ship = 1; ship <= Powers.Length; ship++)
        {
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
            DecodeData.Set(GAMESTATE.POWER_UP_SHIP2 + ship, Powers[ship - 1]);
            DecodeData.Set(GAMESTATE.LIMIT_POWER + ship, Limits[ship - 1]);
            DecodeData.Set(GAMESTATE.LIMIT_POWER2 + ship, Limits[ship - 1]);
        }
        // Spreads the total evenly, the remainder going to the first talents. With 19, talents 0
        // to 6 get level 2 and 7 to 11 get level 1: 14 + 5 = 19.
        for (int talent = 0; talent < DrawnTalents; talent++)
            ItemManager.SetTalentLevel((TalentID)talent, (Talents + DrawnTalents - 1 - talent) / DrawnTalents, default, null);
    }
}
