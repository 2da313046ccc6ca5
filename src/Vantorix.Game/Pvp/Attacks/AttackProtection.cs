namespace Vantorix.Game;

/// <summary>
/// What keeps the attacks of opponents away from this player: a protected time after each attack, the ship, squads of
/// pilots, and an expert item against traps.
/// </summary>
sealed class AttackProtection
{
    /// <summary>Time after an attack in which this player cannot be attacked again.</summary>
    const float ProtectedSeconds = 30;

    // Squads of pilots keep away all skills at the beginning of a battle, all drones after some minutes, or the first
    // drones.
    const int SkillImmunitySeconds = 61;
    const int DroneImmunityStart = 240;
    const int BlockedFirstDrones = 3;

    /// <summary>How much more often ship 10 blocks an attack if there is no protected time.</summary>
    const float UnprotectedBlockFactor = 1.5f;

    double protectedUntil;
    int droneAttackCount;

    /// <summary>Whether players get no protected time between two attacks in this kind of match.</summary>
    public static bool IsUnprotected =>
        MatchFlow.Current?.Terms.Kind is MatchKind.PvP1vs1Champion or MatchKind.PvP1vs1Friend;

    /// <summary>Begins the protected time, because an attack has been accepted or starts.</summary>
    /// <param name="now">Seconds since the start of the battle.</param>
    public void Begin(double now) => protectedUntil = now + ProtectedSeconds;

    /// <summary>Returns the share of the protected time that is left, from 0 to 1.</summary>
    public float GetShareLeft(double now) =>
        IsUnprotected ? 0 : (float)Math.Clamp((protectedUntil - now) / ProtectedSeconds, 0, 1);

    /// <summary>Returns whether the attack of an opponent's ship is blocked. This may be decided by chance.</summary>
    public bool TryBlockSkill(double now)
    {
        bool isInProtectedTime = !IsUnprotected && now < protectedUntil;
        return isInProtectedTime
            || (now < SkillImmunitySeconds && BattlePilots.HasSquad(PilotSquad.Space))
            || TryBlockWithShip()
            || TrapManager.TryAvoidTrap();
    }

    /// <summary>Draws whether ship 10 blocks an attack. The chance grows with the power level.</summary>
    static bool TryBlockWithShip()
    {
        if (TheShip.Controller is not { Weapons.Current.CanOvercharge: true })
            return false;
        int powerLevel = Math.Min(PlayerController.Instance.Power.Level, WeaponPower.MaxLevel);
        float chance = Ship10Weapon.AttackBlockChances[powerLevel];
        return GameRandom.Fraction < (IsUnprotected ? UnprotectedBlockFactor * chance : chance);
    }

    /// <summary>Returns whether the player's ship or pilots keep an opponent's drone away.</summary>
    public bool TryBlockDrone(double now)
    {
        if (TheShip.Weapon is { RepelsOpponentDrones: true })
            return true;
        if (now > DroneImmunityStart && BattlePilots.HasSquad(PilotSquad.Supernova))
            return true;
        droneAttackCount++;
        return droneAttackCount <= BlockedFirstDrones && BattlePilots.HasSquad(PilotSquad.Spirit);
    }
}
