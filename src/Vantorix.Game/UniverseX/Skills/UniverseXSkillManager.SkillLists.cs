namespace Vantorix.Game;

// Lists of all skills. Reports and the developers' panel depend on their order.
public sealed partial class UniverseXSkillManager
{
    static readonly Type[] WeaponTypes =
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

    static readonly Type[] ActiveSkillTypes =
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

    /// <summary>Skills that no card offers. Only the developers' panel can give them to the ship.</summary>
    static readonly Type[] UnofferedSkillTypes = [typeof(MeteorShowerSkill), typeof(IceSpearsSkill)];

    static readonly Type[] PassiveSkillTypes =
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
    /// Active skills that cards only offer if the player has a talent for them. The talent contains their index here.
    /// </summary>
    static readonly Type[] UnlockableSkillTypes =
    [
        typeof(BouncyGunSkill),
        typeof(FeedbackFieldSkill),
        typeof(SpaceDaggerSkill),
        typeof(ElectricStormSkill),
        typeof(SuperLaserSkill),
    ];

    public static string[] WeaponNames => [.. WeaponTypes.Select(UniverseXSkill.GetDataName)];
    public static string[] ActiveNames => [.. ActiveSkillTypes.Select(UniverseXSkill.GetDataName)];
    public static string[] UnofferedNames => [.. UnofferedSkillTypes.Select(UniverseXSkill.GetDataName)];
    public static string[] PassiveNames => [.. PassiveSkillTypes.Select(UniverseXSkill.GetDataName)];

    /// <summary>Weapon numbers start at 1.</summary>
    public static CardData GetWeaponCard(int number) =>
        new(
            SkillBook.Find(UniverseXSkill.GetDataName(WeaponTypes[number - 1])),
            UniverseXSkill.SkillCategory.Weapon,
            (UniverseXTypes.WeaponId)number
        );

    /// <param name="index">The index of the skill among those that talents unlock.</param>
    public static CardData GetUnlockableSkillCard(int index) =>
        new(
            SkillBook.Find(UniverseXSkill.GetDataName(UnlockableSkillTypes[index])),
            UniverseXSkill.SkillCategory.Active
        );
}
