using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Enums of the roguelite mode. The numbers of weapons and skills are saved and sent to the server, so never change
/// them.
/// </summary>
public static class UniverseXTypes
{
    /// <summary>
    /// The classes of the ship, from the lowest to the highest. Each weapon belongs to one. The best weapon that the
    /// player has unlocked decides about the ship.
    /// </summary>
    public enum ShipClass
    {
        H,
        G,
        E,
        D,
        C,
        B,
        A,
        S,
        SS,
        SSS,
        SSR,
    }

    public enum WeaponId
    {
        None,
        NoviceGun,
        TechMissile,
        TaserGun,
        BlastCannon,
        FrozenGun,
        ToxicCannon,
        WizardShotgun,
        BloodCannon,
        LightGun,
        SlashGun,
        CriticalSword,
    }

    public enum PassiveSkillId
    {
        [JsonStringEnumMemberName("AMMO_SPEED")]
        AmmoSpeed,

        [JsonStringEnumMemberName("SHIP_CORE")]
        ShipCore,

        [JsonStringEnumMemberName("REGEN_MODULE")]
        RegenModule,

        [JsonStringEnumMemberName("POWERFUL_RECIPE")]
        PowerfulRecipe,

        [JsonStringEnumMemberName("ENERGY_RECIPE")]
        EnergyRecipe,

        [JsonStringEnumMemberName("RANGE_RECIPE")]
        RangeRecipe,

        [JsonStringEnumMemberName("GOLD_COLLECTOR")]
        GoldCollector,

        [JsonStringEnumMemberName("EFFECT_CORE")]
        EffectCore,

        [JsonStringEnumMemberName("NANO_MINE")]
        NanoMine,

        [JsonStringEnumMemberName("SPECTRE_PLATE")]
        SpectrePlate,

        [JsonStringEnumMemberName("THRILL_OF_THE_HUNT")]
        ThrillOfTheHunt,

        [JsonStringEnumMemberName("BATTLE_FURY")]
        BattleFury,
    }

    public enum TalentSkillId
    {
        [JsonStringEnumMemberName("STARTER_PACK")]
        StarterPack,

        [JsonStringEnumMemberName("REFRESHER")]
        Refresher,

        [JsonStringEnumMemberName("PERFECTIONIST")]
        Perfectionist,

        [JsonStringEnumMemberName("WEAPON_KIT")]
        WeaponKit,

        [JsonStringEnumMemberName("BERSERKER")]
        Berserker,
    }

    /// <summary>Which of the ship's two bars a hit has reduced.</summary>
    public enum DamagedBar
    {
        Health,
        Armor,
    }

    public enum ChapterRewardState
    {
        /// <summary>The reward belongs to the pass, which the player has not bought.</summary>
        NeedsPass,

        /// <summary>The player has not reached the wave that earns the reward.</summary>
        NotEarned,
        Claimable,
        Claimed,
    }
}
