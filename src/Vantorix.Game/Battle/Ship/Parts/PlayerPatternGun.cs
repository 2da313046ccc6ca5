namespace Vantorix.Game;

/// <summary>Fires a bullet pattern with the player's damage, for equipment attached to the ship.</summary>
public class PlayerPatternGun : Component
{
    public bool ShouldUsePlayerDamage = true;
    public BaseShot? ShotPattern;
    public float BaseDamage = 5;

    /// <summary>Additional damage per power level.</summary>
    public float DamagePerPowerLevel;
    public PlayerBullet? LastBullet;

    public void Fire()
    {
        if (ShotPattern == null)
            return;
        ShotPattern.FireShot();
        if (!ShouldUsePlayerDamage)
            return;
        LastBullet = ShotPattern.LastBullet?.GetInChildren<PlayerBullet>(inactive: true);
        LastBullet?.SetDamage(
            BaseDamage + DamagePerPowerLevel * PlayerController.Instance.WeaponPower,
            attachElement: true
        );
    }
}
