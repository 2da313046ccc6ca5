/*
 * Copies the bonuses of the player's talents into plain fields, which stay at 0 until ReadLevels
 * runs. The fields are a snapshot: a talent that rises later changes nothing here until ReadLevels
 * runs again.
 */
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

    /// <summary>
    /// Assigns each field anew instead of adding to it, so repeated calls do not pile up bonuses.
    /// </summary>
    public void ReadLevels()
    {
        SuperModeBonus = GetValue(TalentId.SuperTime, GameNumbers.SuperTimeTalentValues);
        ShieldBonus = GetValue(TalentId.ShieldTime, GameNumbers.ShieldTimeTalentValues);
        BombBonus = GetValue(TalentId.BombDamage, GameNumbers.BombDamageTalentValues);
        QuestItemBonus = GetValue(TalentId.QuestItem, GameNumbers.QuestItemTalentValues);
        DroneTimeBonus = GetValue(TalentId.DroneTime, GameNumbers.DroneTimeTalentValues);
        DroneDamageBonus = GetValue(TalentId.DroneDamage, GameNumbers.DroneDamageTalentValues);
        EvolveBonus = GetValue(TalentId.EvolveTime, GameNumbers.EvolveTimeTalentValues);
        StoneBonus = GetValue(TalentId.StoneDrop, GameNumbers.StoneRateTalentValues);
        ShipDropBonus = GetValue(TalentId.LuckyShip, GameNumbers.LuckyShipTalentValues);
        StartPowerBonus = GetValue(TalentId.PowerUp, GameNumbers.StartPowerTalentValues);
    }

    /// <summary>Returns the value for the talent's level; 0 if the player does not have the talent.</summary>
    /// <param name="values">The values from level 1 on.</param>
    static T GetValue<T>(TalentId talent, T[] values)
        where T : struct
    {
        // This is the higher of the trained level and the level that a card grants.
        int level = TalentLevels.Get(talent);
        // Levels beyond the table get its last value: with 4 values, level 2 reads index 1, and
        // level 6 reads index 3. An empty table throws for any level above 0.
        return level > 0 ? values[Math.Min(level, values.Length) - 1] : default;
    }
}
