using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Enums of the roguelite mode. Their numeric values are saved and sent to the server.</summary>
public static class UniverseXTypes
{
    /// <summary>
    /// Decides whether the game stands still, and whether the player can pause it. What happens next in a run depends
    /// on <see cref="UniverseXRun.RunStep"/>.
    /// </summary>
    public enum RunState
    {
        /// <summary>There is no run.</summary>
        None = -1,
        GameOver = 0,
        Playing = 1,
        Starting = 2,
        Paused = 3,

        /// <summary>The run is over, whether it was won or lost.</summary>
        Over = 4,
        Won = 5,
        ChoosingCards = 6,

        /// <summary>A box was shot open, and the cards are about to appear.</summary>
        OpeningBox = 7,
    }

    public enum UniverseXWeapon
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

    public enum UniverseXBooster
    {
        Attack,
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
