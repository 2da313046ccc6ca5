using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

// Settings for the weapons of the player's ships.
public sealed partial class ProfileLogSettings
{
    /// <summary>
    /// Damage factors by ship, from the first one. Ships that are not listed keep their normal damage.
    /// </summary>
    [JsonPropertyName("shipDmgMul")]
    [Factors]
    public float[] DamageFactorsByShip = [];

    /// <summary>Size of the largest bullet that can be dodged; 0 for no limit.</summary>
    [JsonPropertyName("evaMaxSize")]
    [Range(0f, 100f)]
    public float MaxDodgedBulletSize = 1;

    // Ship 14. All damage settings are factors.
    [JsonPropertyName("s14main")]
    [Range(0f, 100f)]
    public float Ship14MainDamage = 1.5f;

    /// <summary>Applies to the main gun in addition, if it hits a boss.</summary>
    [JsonPropertyName("s14mainB")]
    [Range(0f, 100f)]
    public float Ship14BossDamage = 5;

    [JsonPropertyName("s14side")]
    [Range(0f, 100f)]
    public float Ship14SideDamage = 0.8f;

    [JsonPropertyName("s14mssl")]
    [Range(0f, 100f)]
    public float Ship14MissileDamage = 0.15f;

    /// <summary>Applies to all guns in addition, while the ship is evolved.</summary>
    [JsonPropertyName("s14evo")]
    [Range(0f, 100f)]
    public float Ship14EvolveDamage = 1.3f;

    [JsonPropertyName("s14critD")]
    [Range(0f, 100f)]
    public float Ship14CriticalDamage = 10;

    [JsonPropertyName("s14bombD")]
    [Range(0f, 100f)]
    public float Ship14BombDamage = 7.5f;

    /// <summary>Applies to the bomb in addition, if it hits a boss.</summary>
    [JsonPropertyName("s14bombBM2")]
    [Range(0f, 100f)]
    public float Ship14BombBossDamage = 1.5f;

    [JsonPropertyName("s14bombRad")]
    [Range(0f, 100f)]
    public float Ship14BombRadius = 2.5f;

    [JsonPropertyName("s14critC")]
    [Range(0f, 1f)]
    public float Ship14CriticalChance = 0.1f;

    /// <summary>Share of a boss's health that a bomb takes in addition.</summary>
    [JsonPropertyName("s14bombBP")]
    [Range(0f, 1f)]
    public float Ship14BombBossShare;

    /// <summary>Charge gained at regular intervals; 1 is fully charged.</summary>
    [JsonPropertyName("s14ch10th")]
    [Range(0f, 1f)]
    public float Ship14PassiveCharge = 0.002f;

    /// <summary>Charge gained from each absorbed bullet; 1 is fully charged.</summary>
    [JsonPropertyName("s14chSlas")]
    [Range(0f, 1f)]
    public float Ship14ChargePerBullet = 0.06f;

    [JsonPropertyName("s14spShCha")]
    [Range(0f, 1f)]
    public float Ship14ShieldSlashChance = 0.66f;
}
