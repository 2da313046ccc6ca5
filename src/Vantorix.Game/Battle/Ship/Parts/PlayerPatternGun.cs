namespace Vantorix.Game;

/// <summary>
/// A gun of the ship's equipment that fires a bullet pattern. The damage grows with the power level of the ship.
/// </summary>
public class PlayerPatternGun : Component
{
    /// <summary>Whether to set the damage. Otherwise, bullets have that of their template.</summary>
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
            BaseDamage + DamagePerPowerLevel * PlayerController.Instance.Power.Level,
            attachElement: true
        );
    }
}
