/*
 * Holds the settings of one enemy as public fields that any caller can change without a check, and
 * fills its health through a single method that subclasses can override.
 */
namespace Vantorix.Game;

/// <summary>
/// The value 0 is what the field of an enemy holds until something sets it, so a new enemy counts
/// as normal.
/// </summary>
public enum DropBonusEnemy { normal = 0, bullet = 1, super = 2 }

public enum EnemyElement { None = 0, Fire = 1, Ice = 2, Electro = 3, Acid = 4, Ethereal = 5 }

public partial class Enemy
{
    public int pointForDie, percentBonus, dropType, typeEnemy, bigEnemy, typeBigEnemy;
    public DropBonusEnemy dropBonusEnemy;
    public EnemyElement elemDBombType;
    public bool isFlyAttack;
    public float delayFly;
    /// <summary>
    /// Starts as an empty array rather than null, so a loop over it simply does nothing.
    /// </summary>
    public Vector2[] posRandomFly = [];

    /// <summary>Takes over what the wave says about this enemy.</summary>
    [Unbuilt("enemy set-up")]
    public void SetInfo(int hp, int percentDrop, int dropType, int point, float delayFireStart, float speedBullet, bool isFire, bool isFireBomb,
        bool isLoop, float timeLoop, bool isShield, float timeDelayShield, bool isFrozenAttack, int typeEnemy, float randomTimeShot,
        DropBonusEnemy dropBonusEnemy, bool isDeadZone, int fireRate, int bigEnemy, bool isDropDaily)
    { }

    /// <summary>Begins a new life, after <see cref="SetInfo"/>.</summary>
    [Unbuilt("enemy set-up")]
    public void StartNew(float timeFlyEnd, int color) { }

    /// <summary>Seconds since it left the screen.</summary>
    [Unbuilt("enemy set-up")]
    public float InvisibleTime() => 0;

    [Unbuilt("enemy set-up")]
    public void SetHealthMult(float healthMult) { }

    /// <summary>
    /// Sets the maximum along with the current health, so damage taken before is lost: at 30 of
    /// 100, a call with 50 gives 50 of 50.
    /// </summary>
    public virtual void SetHp(float val) => hp = maxHp = val;
}
