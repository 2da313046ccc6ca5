namespace Vantorix.Game;

public partial class RoomManager : Component
{
    const int FullSkillRange = 6;

    /// <summary>Extra health of enemies in percent, for players who win again and again.</summary>
    public static float impactHPOnWinPercentage;

    /// <summary>Extra seconds between two ships that can be collected.</summary>
    public static float impactAdditionShipCooldown;

    /// <summary>
    /// Returns the player's range of combat power, from 1. The super league is a range of its own, because all players
    /// have the same ships there.
    /// </summary>
    public static int CalcCPRange() => CalcCPRange(ItemManager.combatPower);

    public static int CalcCPRange(int power) =>
        ItemManager.isPvpFullSkill ? FullSkillRange : new CombatPowerManager().GetPvPRangeByCombat(power, null);

    /// <summary>Returns the equipped skin of a ship, by ship index.</summary>
    public static int GetShipSkinIndex(int typeBull) => ItemManager.SkinOf(typeBull + 1);
}
