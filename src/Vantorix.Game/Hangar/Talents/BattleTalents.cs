namespace Vantorix.Game;

/// <summary>What the player's talents add to the values of a battle.</summary>
public sealed class BattleTalents
{
    public float SuperModeBonus;
    public float ShieldBonus;
    public float BombBonus;
    public float QuestItemBonus;
    public float DroneTimeBonus;
    public float DroneDamageBonus;
    public float EvolveBonus;
    public float StoneBonus;
    public float ShipDropBonus;
    public int StartPowerBonus;

    public void ReadLevels()
    {
        SuperModeBonus = ValueOf(TalentId.SuperTime, GameNumbers.SuperTimeTalentValues);
        ShieldBonus = ValueOf(TalentId.ShieldTime, GameNumbers.ShieldTimeTalentValues);
        BombBonus = ValueOf(TalentId.BombDamage, GameNumbers.BombDamageTalentValues);
        QuestItemBonus = ValueOf(TalentId.QuestItem, GameNumbers.QuestItemTalentValues);
        DroneTimeBonus = ValueOf(TalentId.DroneTime, GameNumbers.DroneTimeTalentValues);
        DroneDamageBonus = ValueOf(TalentId.DroneDamage, GameNumbers.DroneDamageTalentValues);
        EvolveBonus = ValueOf(TalentId.EvolveTime, GameNumbers.EvolveTimeTalentValues);
        StoneBonus = ValueOf(TalentId.StoneDrop, GameNumbers.StoneRateTalentValues);
        ShipDropBonus = ValueOf(TalentId.LuckyShip, GameNumbers.LuckyShipTalentValues);
        StartPowerBonus = ValueOf(TalentId.PowerUp, GameNumbers.StartPowerTalentValues);
    }

    /// <summary>Returns the value for the talent's level; 0 if the player does not have the talent.</summary>
    /// <param name="values">The values from level 1 on.</param>
    static T ValueOf<T>(TalentId talent, T[] values)
        where T : struct
    {
        int level = TalentLevels.Get(talent);
        return level > 0 ? values[Math.Min(level, values.Length) - 1] : default;
    }
}
