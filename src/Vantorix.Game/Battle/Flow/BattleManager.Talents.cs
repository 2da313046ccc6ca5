/*
 * Turns the player's talent levels into bonus values that the battle can read as plain fields.
 * ReadTalents fills the fields, looking up each level with ValueOfTalent in that talent's table
 * from GameNumbers. The fields are a snapshot: a level that changes later counts only after
 * ReadTalents runs again.
 */
namespace Vantorix.Game;

/// <summary>Bonuses from the player's talents.</summary>
public partial class BattleManager
{
    public float SuperModeTalentBonus;
    public float ShieldTalentBonus;
    public float BombTalentBonus;
    public float QuestItemTalentBonus;
    public float DroneTimeTalentBonus;
    public float DroneDamageTalentBonus;
    public float EvolveTalentBonus;
    public float StoneTalentBonus;
    public float ShipDropTalentBonus;
    public int StartPowerTalentBonus;

    /// <summary>
    /// Assigns rather than adds, so repeated calls do not pile up bonuses.
    /// </summary>
    void ReadTalents()
    {
        SuperModeTalentBonus = ValueOfTalent(TalentId.SuperTime, GameNumbers.SuperTimeTalentValues);
        ShieldTalentBonus = ValueOfTalent(TalentId.ShieldTime, GameNumbers.ShieldTimeTalentValues);
        BombTalentBonus = ValueOfTalent(TalentId.BombDamage, GameNumbers.BombDamageTalentValues);
        QuestItemTalentBonus = ValueOfTalent(TalentId.QuestItem, GameNumbers.QuestItemTalentValues);
        DroneTimeTalentBonus = ValueOfTalent(TalentId.DroneTime, GameNumbers.DroneTimeTalentValues);
        DroneDamageTalentBonus = ValueOfTalent(TalentId.DroneDamage, GameNumbers.DroneDamageTalentValues);
        EvolveTalentBonus = ValueOfTalent(TalentId.EvolveTime, GameNumbers.EvolveTimeTalentValues);
        StoneTalentBonus = ValueOfTalent(TalentId.StoneDrop, GameNumbers.StoneRateTalentValues);
        ShipDropTalentBonus = ValueOfTalent(TalentId.LuckyShip, GameNumbers.LuckyShipTalentValues);
        StartPowerTalentBonus = ValueOfTalent(TalentId.PowerUp, GameNumbers.StartPowerTalentValues);
    }

    /// <summary>Returns the value for the talent's level; 0 if the player does not have the talent.</summary>
    /// <param name="values">The values from level 1 on.</param>
    static T ValueOfTalent<T>(TalentId talent, T[] values)
        where T : struct
    {
        // Level 1 reads index 0. A level beyond the table gets the last value: with 5 values,
        // level 7 gives min(7, 5) - 1 = index 4. An empty table would throw for any level above 0.
        int level = TalentLevels.Get(talent);
        return level > 0 ? values[Math.Min(level, values.Length) - 1] : default;
    }
}
