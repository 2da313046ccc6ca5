namespace Vantorix.Game;

/// <summary>Fires a bullet pattern with the player's damage, for equipment attached to the ship.</summary>
public class MGPlayerSkarvelShot : Component
{
    public bool isPlayer = true;
    public SkarvelBaseShot? skarvelShot;
    public float baseDamage = 5;

    /// <summary>Additional damage per power level.</summary>
    public float powerBonusMult;
    public BulletController? bullet;

    public void Fire()
    {
        if (skarvelShot == null)
            return;
        skarvelShot.Shot();
        if (!isPlayer)
            return;
        bullet = skarvelShot.lastBullet?.GetInChildren<BulletController>(inactive: true);
        bullet?.SetDamage(baseDamage + powerBonusMult * PlayerController.Instance.levelBull, attachElement: true);
    }
}
