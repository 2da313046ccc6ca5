namespace Vantorix.Game;

public partial class RoomManager : Component
{
    const int FullSkillRange = 6;

    /// <summary>Enemies gain that much health with the player's victories.</summary>
    public static float impactHPOnWinPercentage;

    /// <summary>Seconds more from one ship that drops to the next.</summary>
    public static float impactAdditionShipCooldown;

    /// <summary>How strong the player is among all, from 1. Where everybody has everything, it is a range of its own.</summary>
    public static int CalcCPRange() => CalcCPRange(ItemManager.combatPower);

    public static int CalcCPRange(int power) => ItemManager.isPvpFullSkill ? FullSkillRange : new CombatPowerManager().GetPvPRangeByCombat(power, null);

    /// <summary>The equipped skin of a ship, by weapon index.</summary>
    public static int GetShipSkinIndex(int typeBull) => ItemManager.SkinOf(typeBull + 1);
}
