namespace Vantorix.Game;

/// <summary>
/// What an expert item does, and in which unit its values are. Each needs a row in <see cref="ExpertEffects"/>.
/// </summary>
public enum ExpertItemEffectId
{
    AddDamagePercent = 0,
    AddEvasionChance = 1,
    EmpForSeconds = 3,
    FreezeForSeconds = 4,
    BurnForSeconds = 5,
    AddCritDamagePercent = 6,
    AddCritChance = 7,

    /// <summary>Kills the enemy that was hit, unless it is a boss or a mini-boss.</summary>
    Headshot = 8,
    AddShieldBreakChance = 9,
    SummonBestDrone = 10,
    FireLaser = 11,
    ActivateSuper = 13,
    AvoidTrapChance = 14,
    RaiseWeaponPower = 17,
    AddLaserDamagePercent = 18,
    AddHomingDamagePercent = 19,
    SpinShield = 20,
    ShortenEvolveWaits = 21,
    KeepMinPower = 22,
    NoPowerLossChance = 23,
    AddThermalResistance = 24,
    FullShield = 25,
    DropBonusShip = 26,
    AddPowerUpDropChance = 27,
    SwapShipToPower = 28,
    AddHeadshotChance = 29,
    AddRuptureChance = 30,
    PointDefence = 31,
    IceColumn = 32,
    SummonRandomDrone = 33,
    FireMissileBarrage = 34,
    FlameColumn = 35,

    /// <summary>The same as <see cref="AddDamagePercent"/>, but the bonuses of several passes add up.</summary>
    StackDamagePercent = 36,
    AddDamagePercentPerWave = 37,
    EnableChronosphere = 38,
}
