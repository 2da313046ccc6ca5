namespace Vantorix.Game;

/// <summary>
/// What determines how hard the current match is for the player: the range of combat power, and a handicap for players
/// who win again and again (see <see cref="WinnerHandicap"/>).
/// </summary>
public partial class MatchDifficulty : Component
{
    const int SuperLeagueRange = 6;

    /// <summary>Extra health of enemies in percent, as a handicap.</summary>
    public static float EnemyHealthBonusPercent;

    /// <summary>Extra seconds between two ships that can be collected, as a handicap.</summary>
    public static float ShipCooldownBonusSeconds;

    /// <summary>
    /// Returns the player's range of combat power, from 1. The super league is a range of its own, because all players
    /// have the same ships there.
    /// </summary>
    public static int GetPowerRange() => GetPowerRange(PlayerSession.CombatPower);

    /// <inheritdoc cref="GetPowerRange()"/>
    public static int GetPowerRange(int power) =>
        CurrentBattle.IsSuperLeagueMatch ? SuperLeagueRange : new CombatPowerCalculator().GetMatchRange(power, null);

    /// <summary>Returns the equipped skin of a ship.</summary>
    public static int GetShipSkin(int ship) => BattleSkins.GetSkin(ship);
}
