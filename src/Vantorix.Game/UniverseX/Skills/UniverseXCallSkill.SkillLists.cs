/*
 * Defines which skill types exist and in what order, and builds names and cards from them. Wake
 * creates one component per entry of the weapon, active, passive and unoffered lists, in the same
 * order, so a position here is also the position in the matching instance list. TalentActives only
 * selects among the active skills.
 */
namespace Vantorix.Game;

// Lists of all skills. Reports and the developers' panel depend on their order.
public sealed partial class UniverseXCallSkill
{
    /// <summary>
    /// The position is the weapon's number minus 1: Start and SetWeapon index the instances that
    /// way, and CardOfWeapon casts the number to WEAPON_NAME. Inserting a type in the middle would
    /// shift the numbers of those after it.
    /// </summary>
    static readonly Type[] Weapons =
    [
        typeof(NoviceGunWeapon),
        typeof(TechMissileWeapon),
        typeof(TaserGunWeapon),
        typeof(BlastCannonWeapon),
        typeof(FrozenGunWeapon),
        typeof(ToxicCannonWeapon),
        typeof(WizardShotgunWeapon),
        typeof(BloodCannonWeapon),
        typeof(LightGunWeapon),
        typeof(SlashGunWeapon),
        typeof(CriticalSwordWeapon),
    ];

    /// <summary>
    /// Types in TalentActives must be listed here too, because ApplyTalents looks up their
    /// instances among these. Wake keeps them out of the cards on offer until then.
    /// </summary>
    static readonly Type[] Actives =
    [
        typeof(TwinPiercerSkill),
        typeof(BouncyGunSkill),
        typeof(EnergyBallSkill),
        typeof(TrackingMissileSkill),
        typeof(MassGenocideSkill),
        typeof(FireSpiritSkill),
        typeof(SpaceDaggerSkill),
        typeof(LaserCorpSkill),
        typeof(FeedbackFieldSkill),
        typeof(TurretConstructionSkill),
        typeof(IceBallProtectionSkill),
        typeof(SummonBoomerangSkill),
        typeof(ElectricBallProtectionSkill),
        typeof(SummonSuicideSquadSkill),
        typeof(SpreadThunderSkill),
        typeof(SuperLaserSkill),
        typeof(SilentShockWaveSkill),
        typeof(MachineGunSkill),
        typeof(EnergyBolaSkill),
        typeof(ElectricStormSkill),
        typeof(SoulReaperSkill),
        typeof(MiniReinforcementSkill),
    ];

    /// <summary>These start at the highest level, so no card offers them.</summary>
    static readonly Type[] UnofferedSkills = [typeof(MeteorShowerSkill), typeof(IceSpearsSkill)];

    /// <summary>
    /// PerfectionistTalentSkill has the category Talent, yet it belongs here: ApplyTalents searches
    /// the instances of this list for it.
    /// </summary>
    static readonly Type[] Passives =
    [
        typeof(AmmoSpeedSkill),
        typeof(ShipCoreSkill),
        typeof(RegenModuleSkill),
        typeof(PowerfulRecipeSkill),
        typeof(EnergyRecipeSkill),
        typeof(RangeRecipeSkill),
        typeof(GoldCollectorSkill),
        typeof(EffectCoreSkill),
        typeof(PerfectionistTalentSkill),
        typeof(NanoMineSkill),
        typeof(SpectrePlateSkill),
        typeof(ThrillOfTheHuntSkill),
        typeof(BattleFurySkill),
    ];

    /// <summary>
    /// Each read of a name property builds a new array, in list order.
    /// </summary>
    public static string[] WeaponNames => [.. Weapons.Select(UniverseXSkill.NameOf)];
    public static string[] ActiveNames => [.. Actives.Select(UniverseXSkill.NameOf)];
    public static string[] UnofferedNames => [.. UnofferedSkills.Select(UniverseXSkill.NameOf)];
    public static string[] PassiveNames => [.. Passives.Select(UniverseXSkill.NameOf)];

    /// <summary>Weapon numbers start at 1.</summary>
    public static CardData CardOfWeapon(int number) =>
        new(
            SkillBook.Of(UniverseXSkill.NameOf(Weapons[number - 1])),
            UniverseXSkill.TYPE.WEAPON,
            (CONSTANTS.WEAPON_NAME)number
        );

    /// <summary>
    /// Unlike weapon numbers, these start at 0: number 2 is SpaceDaggerSkill. The number must lie
    /// within TalentActives, as it is not checked here.
    /// </summary>
    public static CardData CardOfTalentActive(int number) =>
        new(SkillBook.Of(UniverseXSkill.NameOf(TalentActives[number])), UniverseXSkill.TYPE.ACTIVE);

    /// <summary>Skills that are only offered if the player has their talent, by the number in the talent.</summary>
    static readonly Type[] TalentActives =
    [
        typeof(BouncyGunSkill),
        typeof(FeedbackFieldSkill),
        typeof(SpaceDaggerSkill),
        typeof(ElectricStormSkill),
        typeof(SuperLaserSkill),
    ];
}
