/*
 * Stores each protection as the time at which it ends and compares that with the clock, so
 * protections expire without a countdown.
 */
namespace Vantorix.Game;

public partial class Player
{
    /// <summary>
    /// With the clock at 10, SetInvul(3) stores 13; SetInvul(1) at 11 would give 12, so 13 stays.
    /// </summary>
    public double invulUntil;
    public double shieldUntil;
    public bool safeLifeShieldBomb;

    public bool isInvul => invulUntil >= Time.Now;
    public bool isShield => shieldUntil >= Time.Now;

    /// <summary>An ordinary hit does nothing now.</summary>
    public bool SafeLife => isShield || isInvul;

    /// <summary>Only ever lengthens.</summary>
    public void SetInvul(float dur) => invulUntil = Math.Max(invulUntil, Time.Now + dur);

    /// <summary>Only ever lengthens.</summary>
    public void SetShield(float dur) => shieldUntil = Math.Max(shieldUntil, Time.Now + dur);

    [Unbuilt("protections")]
    public void ClearInvulStatus() { }

    [Unbuilt("hit shape")]
    public void SetHtc(bool val) { }

    public float bossPvpAtkBlockChance => 0;
}
