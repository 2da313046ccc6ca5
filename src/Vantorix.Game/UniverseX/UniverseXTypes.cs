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
        AMMO_SPEED,
        SHIP_CORE,
        REGEN_MODULE,
        POWERFUL_RECIPE,
        ENERGY_RECIPE,
        RANGE_RECIPE,
        GOLD_COLLECTOR,
        EFFECT_CORE,
        NANO_MINE,
        SPECTRE_PLATE,
        THRILL_OF_THE_HUNT,
        BATTLE_FURY,
    }

    public enum TalentSkillId
    {
        STARTER_PACK,
        REFRESHER,
        PERFECTIONIST,
        WEAPON_KIT,
        BERSERKER,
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
