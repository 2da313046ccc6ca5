namespace Vantorix.Game;

/// <summary>Enums of the roguelite mode. Their numeric values are saved and sent to the server.</summary>
public static class CONSTANTS
{
    /// <summary>State of a run.</summary>
    public enum GAMESTATE
    {
        NONE = -1,
        GAME_OVER = 0,
        PLAYING = 1,
        START_GAME = 2,
        PAUSE = 3,
        WAIT_WIN = 4,
        WIN = 5,
        CARD_CHOOSING = 6,
        CARD_OPENING = 7,
    }

    public enum WEAPON_NAME
    {
        NONE,
        NOVICE_GUN,
        TECH_MISSILE,
        TASER_GUN,
        BLAST_CANNON,
        FROZEN_GUN,
        TOXIC_CANNON,
        WIZARD_SHOTGUN,
        BLOOD_CANNON,
        LIGHT_GUN,
        SLASH_GUN,
        CRITICAL_SWORD,
    }

    public enum PASSIVE_SKILL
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

    public enum TALENT_SKILL
    {
        STARTER_PACK,
        REFRESHER,
        PERFECTIONIST,
        WEAPON_KIT,
        BERSERKER,
    }

    public enum BOOSTER
    {
        ATTACK,
    }

    /// <summary>Which of the ship's two bars a hit has reduced.</summary>
    public enum DAMAGE_TYPE
    {
        HP,
        ARMOR,
    }

    /// <summary>DISABLE marks a reward of the pass while the player has not bought the pass.</summary>
    public enum REWARD_STATES
    {
        DISABLE,
        CAN_NOT_CLAIM,
        CAN_CLAIM,
        IS_CLAIMED,
    }
}
