/*
 * Turns the levels of the player's talents into bonus values, kept in fields for the battle to
 * read. ReadTalents fills them through Talent, which looks up each level in that talent's own
 * table. The fields are a snapshot: a level that changes later shows only after another call.
 */
namespace Vantorix.Game;

/// <summary>Bonuses from the player's talents.</summary>
public partial class GameManager
{
    public float talentSuperValue;
    public float talentShieldValue;
    public float talentBombValue;
    public float talentQuestItemValue;
    public float talentDroneTimeValue;
    public float talentDroneDamageValue;
    public float talentEvolveValue;
    public float talentStoneValue;
    public float talentLuckyValue;
    public int talentPowerUpValue;

    void ReadTalents()
    {
        talentSuperValue = Talent(TalentID.SUPER_TIME, GameNumbers.VALUE_TALENT_SUPER_TIME);
        talentShieldValue = Talent(TalentID.SHIELD_TIME, GameNumbers.VALUE_TALENT_SHIELD_TIME);
        talentBombValue = Talent(TalentID.BOMB_DAMAGE, GameNumbers.VALUE_TALENT_BOMB_DAMAGE);
        talentQuestItemValue = Talent(TalentID.QUEST_ITEM, GameNumbers.VALUE_TALENT_QUEST_ITEM);
        talentDroneTimeValue = Talent(TalentID.DRONE_TIME, GameNumbers.VALUE_TALENT_DRONE_TIME);
        talentDroneDamageValue = Talent(TalentID.DRONE_DAMAGE, GameNumbers.VALUE_TALENT_DRONE_DAMAGE);
        talentEvolveValue = Talent(TalentID.EVOLVE_TIME, GameNumbers.VALUE_TALENT_EVOLVE_TIME);
        talentStoneValue = Talent(TalentID.STONE_RATE, GameNumbers.VALUE_TALENT_STONE_RATE);
        talentLuckyValue = Talent(TalentID.LUCKY_SHIP, GameNumbers.VALUE_TALENT_LUCKY_SHIP);
        talentPowerUpValue = Talent(TalentID.POWER_UP, GameNumbers.VALUE_TALENT_POWER_UP);
    }

    /// <summary>
    /// Level 1 takes the first value, and levels past the end take the last: with 5 values, level 7
    /// gives values[4]. Level 0 gives 0 without reading the table, but any higher level needs at
    /// least one value.
    /// </summary>
    static T Talent<T>(TalentID talent, T[] values)
        where T : struct =>
        ItemManager.GetTalentLevel(talent) is > 0 and var level ? values[Math.Min(level, values.Length) - 1] : default;
}
