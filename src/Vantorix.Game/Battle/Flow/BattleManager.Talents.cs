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

    void ReadTalents()
    {
        SuperModeTalentBonus = ValueOfTalent(TalentId.SUPER_TIME, GameNumbers.SuperTimeTalentValues);
        ShieldTalentBonus = ValueOfTalent(TalentId.SHIELD_TIME, GameNumbers.ShieldTimeTalentValues);
        BombTalentBonus = ValueOfTalent(TalentId.BOMB_DAMAGE, GameNumbers.BombDamageTalentValues);
        QuestItemTalentBonus = ValueOfTalent(TalentId.QUEST_ITEM, GameNumbers.QuestItemTalentValues);
        DroneTimeTalentBonus = ValueOfTalent(TalentId.DRONE_TIME, GameNumbers.DroneTimeTalentValues);
        DroneDamageTalentBonus = ValueOfTalent(TalentId.DRONE_DAMAGE, GameNumbers.DroneDamageTalentValues);
        EvolveTalentBonus = ValueOfTalent(TalentId.EVOLVE_TIME, GameNumbers.EvolveTimeTalentValues);
        StoneTalentBonus = ValueOfTalent(TalentId.STONE_RATE, GameNumbers.StoneRateTalentValues);
        ShipDropTalentBonus = ValueOfTalent(TalentId.LUCKY_SHIP, GameNumbers.LuckyShipTalentValues);
        StartPowerTalentBonus = ValueOfTalent(TalentId.POWER_UP, GameNumbers.StartPowerTalentValues);
    }

    /// <summary>Returns the value for the talent's level; 0 if the player does not have the talent.</summary>
    /// <param name="values">The values from level 1 on.</param>
    static T ValueOfTalent<T>(TalentId talent, T[] values)
        where T : struct
    {
        int level = TalentLevels.Get(talent);
        return level > 0 ? values[Math.Min(level, values.Length) - 1] : default;
    }
}
