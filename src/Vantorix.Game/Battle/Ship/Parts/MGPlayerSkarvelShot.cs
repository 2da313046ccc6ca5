namespace Vantorix.Game;

/// <summary>Lets a rig of the player's side fire a bullet pattern with the player's damage.</summary>
public class MGPlayerSkarvelShot : Component
{
    public bool isPlayer = true;
    public SkarvelBaseShot? skarvelShot;
    public float baseDamage = 5;

    /// <summary>More damage for every power level.</summary>
    public float powerBonusMult;
    public BulletController? bullet;

    /// <summary>For the rig's animation.</summary>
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
