namespace Vantorix.Game;

/// <summary>
/// What activates an expert item. Names that begin with On stand for events of the battle. All others are states, which
/// are tested when an event occurs.
/// </summary>
public enum ExpertItemConditionId
{
    OnWaveStart = 0,
    WaveLessThan = 1,
    PowerLessThan = 2,
    WaveGreaterThan = 4,
    Chance = 5,
    DeathsAtLeast = 6,
    OnRevived = 7,
    OnBossKill = 8,
    OnMiniBossKill = 9,
    OnShipSwitch = 10,
    OnApplyItems = 12,
    PowerGreaterThan = 13,
    OnDie = 14,
    UsingShip = 15,
    NotUsingShip = 16,
    PowerIsMax = 17,
    OnSuper = 19,
    OnBossMeet = 20,
    HasLaserWeapon = 21,
    HasHomingWeapon = 22,
    OnShipDropSkipped = 23,
    WavesWithoutShip = 24,
    OnPowerChange = 25,
    OnHitEnemy = 26,
    OnEvolve = 27,
    OnPowerUpTaken = 28,
    OnDroneTaken = 29,
    BossAlive = 30,
    OnEvolveEnd = 31,
    HasNoHoming = 32,
    HasNoLaser = 33,
    ChancePerWave = 34,
    OnWaveStartInstant = 35,
    IsShipDropAllowed = 36,
}
