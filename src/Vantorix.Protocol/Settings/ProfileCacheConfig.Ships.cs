using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

// How the server tunes the player's weapons.
public sealed partial class ProfileCacheConfig
{
    /// <summary>A factor on the damage of each ship, from the first one on. Those that are not named keep theirs.</summary>
    [Factors]
    public float[] shipDmgMul = [];

    /// <summary>The largest bullet that can be dodged; 0 tests no size.</summary>
    [Range(0f, 100f)]
    public float evaMaxSize = 1;

    // Ship 14: its main, side and missile shots, its evolve, crits, bombs, and how it charges.
    [Range(0f, 100f)]
    public float s14main = 1.5f, s14mainB = 5, s14side = 0.8f, s14mssl = 0.15f, s14evo = 1.3f, s14critD = 10, s14bombD = 7.5f, s14bombBM2 = 1.5f, s14bombRad = 2.5f;

    [Range(0f, 1f)]
    public float s14critC = 0.1f, s14bombBP, s14ch10th = 0.002f, s14chSlas = 0.06f, s14spShCha = 0.66f;
}
