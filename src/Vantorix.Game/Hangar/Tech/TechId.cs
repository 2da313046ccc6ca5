namespace Vantorix.Game;

/// <summary>The techs of the tech tree. The names are part of save keys and text keys.</summary>
public enum TechId
{
    SHIP_DAMAGE = 0,
    DRONE_DAMAGE = 1,
    MAX_ENERGY = 2,

    /// <summary>The twin power of ships acts more often.</summary>
    POWER_OF_REVIVAL = 3,

    /// <summary>Hits crack the armour of enemies more often.</summary>
    CRITICAL_RATE = 4,

    /// <summary>Enemies with cracked armour take more damage.</summary>
    CRITICAL_DAMAGE = 5,

    /// <summary>Some hits on the ship do nothing.</summary>
    REFLECTION = 6,

    /// <summary>The captain's skills are stronger.</summary>
    EXP_BUFFER = 7,

    /// <summary>Merged ships drop more often.</summary>
    CALL_OF_CAPTAIN = 8,

    /// <summary>The ship sometimes keeps its firepower when it loses a life.</summary>
    MAINTAIN_ATTACK = 9,
}
