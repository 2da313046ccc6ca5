namespace Vantorix.Game;

public partial class MatchDifficulty : Component
{
    const int SuperLeagueRange = 6;

    /// <summary>Extra health of enemies in percent, for players who win again and again.</summary>
    public static float EnemyHealthBonusPercent;

    /// <summary>Extra seconds between two ships that can be collected.</summary>
    public static float ShipCooldownBonusSeconds;

    /// <summary>
    /// Returns the player's range of combat power, from 1. The super league is a range of its own, because all players
    /// have the same ships there.
    /// </summary>
    public static int PowerRange() => PowerRange(PlayerState.CombatPower);

    public static int PowerRange(int power) =>
        PlayerState.IsSuperLeagueMatch ? SuperLeagueRange : new CombatPowerCalculator().GetMatchRange(power, null);

    /// <summary>Returns the equipped skin of a ship, by ship index.</summary>
    public static int SkinOfShip(int typeBull) => PlayerState.SkinOf(typeBull + 1);
}
