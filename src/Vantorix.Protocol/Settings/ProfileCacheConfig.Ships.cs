using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

// Settings for the weapons of the player's ships.
public sealed partial class ProfileCacheConfig
{
    /// <summary>
    /// Damage factors by ship, from the first one. Ships that are not listed keep their normal damage.
    /// </summary>
    [Factors]
    public float[] shipDmgMul = [];

    /// <summary>Size of the largest bullet that can be dodged; 0 for no limit.</summary>
    [Range(0f, 100f)]
    public float evaMaxSize = 1;

    // Ship 14: damage of main, side and missile shots, evolve, critical hits, bombs, and charging.
    [Range(0f, 100f)]
    public float s14main = 1.5f;

    [Range(0f, 100f)]
    public float s14mainB = 5;

    [Range(0f, 100f)]
    public float s14side = 0.8f;

    [Range(0f, 100f)]
    public float s14mssl = 0.15f;

    [Range(0f, 100f)]
    public float s14evo = 1.3f;

    [Range(0f, 100f)]
    public float s14critD = 10;

    [Range(0f, 100f)]
    public float s14bombD = 7.5f;

    [Range(0f, 100f)]
    public float s14bombBM2 = 1.5f;

    [Range(0f, 100f)]
    public float s14bombRad = 2.5f;

    [Range(0f, 1f)]
    public float s14critC = 0.1f;

    [Range(0f, 1f)]
    public float s14bombBP;

    [Range(0f, 1f)]
    public float s14ch10th = 0.002f;

    [Range(0f, 1f)]
    public float s14chSlas = 0.06f;

    [Range(0f, 1f)]
    public float s14spShCha = 0.66f;
}
