namespace Vantorix.Game;

/// <summary>
/// How strong the enemies of the current match are, by the player's combat power and the wins in earlier matches.
/// </summary>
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
    public static int PowerRange() => PowerRange(GameSession.CombatPower);

    public static int PowerRange(int power) =>
        GameSession.IsSuperLeagueMatch ? SuperLeagueRange : new CombatPowerCalculator().GetMatchRange(power, null);

    /// <summary>Returns the equipped skin of a ship.</summary>
    public static int SkinOfShip(int shipIndex) => BattleSkins.OfShip(shipIndex + 1);
}
