namespace Vantorix.Game;

// How the server tunes the player's weapons.
public partial class ProfileCacheConfig
{
    /// <summary>A factor on the damage of each ship, by weapon index.</summary>
    public float[] shipDmgMul = [.. Enumerable.Repeat(1f, SyncDataUtil.MAX_SHIP)];

    /// <summary>The largest bullet that can be dodged; 0 or less tests no size.</summary>
    public float evaMaxSize = 1;

    // Ship 14: its main, side and missile shots, its evolve, crits, bombs, and how it charges.
    public float s14main = 1.5f, s14mainB = 5, s14side = 0.8f, s14mssl = 0.15f, s14evo = 1.3f;
    public float s14critC = 0.1f, s14critD = 10;
    public float s14bombD = 7.5f, s14bombBP, s14bombBM2 = 1.5f, s14bombRad = 2.5f;
    public float s14ch10th = 0.002f, s14chSlas = 0.06f, s14spShCha = 0.66f;
}
