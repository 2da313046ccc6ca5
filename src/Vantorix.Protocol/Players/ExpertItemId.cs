using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Kinds of expert items. Their names have to keep their spelling, even if it is wrong: data files contain them, and
/// they are parts of text keys, such as "expert_chronoshpere".
/// </summary>
public enum ExpertItemId
{
    /// <summary>An empty slot. Stored data contains its name in capitals.</summary>
    [JsonStringEnumMemberName("NONE")]
    None = 0,

    Amplifier = 1,
    HeatSeeker = 2,
    DroneRadar = 3,
    TrapDefender = 5,
    ShieldBreaker = 21,
    Deflector = 22,
    CriticalSensor = 23,
    FocusedBeam = 24,
    Headhunter = 28,
    DeathRay = 29,
    PhoenixRise = 33,
    PowerSaver = 36,
    Scavenger = 38,
    CarrierUplink = 39,
    PowerConverter = 40,
    DefenceMatrix = 42,
    SubzeroEmitter = 43,
    MissileBarrage = 44,
    Charger = 45,
    Chronoshpere = 46,
    ZorvaneCore = 47,
    Bomberman = 48,
    PredatorCore = 49,
    ChampionSquad = 50,

    // The game does not have these items. They count all the same, because player profiles have a row for each number.
    GoldBag = 4,
    RageEnergy = 6,
    StealPowerBoss = 7,
    ChangeModule = 8,
    StarForce = 9,
    MeteoriteBlocker = 10,
    UltrasonicGun = 11,
    SuperOrb = 12,
    SoulCollect = 13,
    FrostCannon = 14,
    FlameCannon = 15,
    ThunderPiece = 16,
    TitaniumShield = 17,
    UltimateDoubleDrone = 18,
    ReliefBox = 19,
    BossSlayer = 20,
    CriticalFreezer = 25,
    CriticalHeater = 26,
    CriticalDisruptor = 27,
    OrbitalShield = 30,
    SupremeRapidE = 31,
    PowerUp = 32,
    GiantSlayer = 34,
    EmergencyBattery = 35,
    ThermalIsulator = 37,
    DamageControl = 41,
}
