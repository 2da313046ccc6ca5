using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

// The strength of the player's ships. It is here so that the operator can also set it for single players.
public sealed partial class PlayerRules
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

    // Ship 14. Its damage is multiplied by these factors.

    [JsonPropertyName("s14main")]
    [Range(0f, 100f)]
    public float Ship14MainDamageFactor = 1.5f;

    /// <summary>Additional factor for hits of the main gun on a boss.</summary>
    [JsonPropertyName("s14mainB")]
    [Range(0f, 100f)]
    public float Ship14MainBossDamageFactor = 5;

    [JsonPropertyName("s14side")]
    [Range(0f, 100f)]
    public float Ship14SideDamageFactor = 0.8f;

    [JsonPropertyName("s14mssl")]
    [Range(0f, 100f)]
    public float Ship14MissileDamageFactor = 0.15f;

    /// <summary>Additional factor for all guns while the ship is evolved.</summary>
    [JsonPropertyName("s14evo")]
    [Range(0f, 100f)]
    public float Ship14EvolveDamageFactor = 1.3f;

    [JsonPropertyName("s14critD")]
    [Range(0f, 100f)]
    public float Ship14CriticalDamageFactor = 10;

    [JsonPropertyName("s14bombD")]
    [Range(0f, 100f)]
    public float Ship14BombDamageFactor = 7.5f;

    /// <summary>Additional factor for bombs that hit a boss.</summary>
    [JsonPropertyName("s14bombBM2")]
    [Range(0f, 100f)]
    public float Ship14BombBossDamageFactor = 1.5f;

    [JsonPropertyName("s14bombRad")]
    [Range(0f, 100f)]
    public float Ship14BombRadius = 2.5f;

    [JsonPropertyName("s14critC")]
    [Range(0f, 1f)]
    public float Ship14CriticalChance = 0.1f;

    /// <summary>
    /// Share of its health that a boss loses by a bomb, instead of the usual damage; 0 for that damage.
    /// </summary>
    [JsonPropertyName("s14bombBP")]
    [Range(0f, 1f)]
    public float Ship14BombBossHealthShare;

    /// <summary>Charge gained in each tenth of a second; 1 is fully charged.</summary>
    [JsonPropertyName("s14ch10th")]
    [Range(0f, 1f)]
    public float Ship14ChargePerTenthSecond = 0.002f;

    /// <summary>Charge gained from each absorbed bullet; 1 is fully charged.</summary>
    [JsonPropertyName("s14chSlas")]
    [Range(0f, 1f)]
    public float Ship14ChargePerBullet = 0.06f;

    /// <summary>Chance that the ship also throws blades when its shield goes on.</summary>
    [JsonPropertyName("s14spShCha")]
    [Range(0f, 1f)]
    public float Ship14ShieldSlashChance = 0.66f;
}
