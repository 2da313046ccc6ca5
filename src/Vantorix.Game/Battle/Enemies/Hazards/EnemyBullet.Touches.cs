namespace Vantorix.Game;

// What an enemy bullet does when it touches something.
public partial class EnemyBullet
{
    /// <summary>Handles a contact on the bullet's side. Whether the ship dies is decided by the ship.</summary>
    internal void HandleContact(GameObject other)
    {
        switch (other.Tag)
        {
            case "Player":
                HandleShip();
                break;
            case "BombDrone9Explose" or "destroyall" or "flore":
                EndBullet();
                break;
            case "shield":
                ShowHit(other.Name == "blocker_noOffset" ? 0 : 0.5f);
                if (!CanPierceShield)
                    EndBullet();
                break;
            case "bull":
                HandleShot(other.Get<PlayerBullet>());
                break;
        }
    }

    void HandleShip()
    {
        if (TheShip.Player is not { } ship)
            return;
        if (CanFreezeShip)
            ship.IceBlock.Start();
        ElementOnHit?.AffectShip();
        if (!ship.Cloak.IsEvading)
            EndBullet();
    }

    void HandleShot(PlayerBullet? shot)
    {
        if (shot == null)
            return;
        if (!CanResistClearers && IsBulletClearer(shot))
        {
            ClearWithEffect();
            shot.TargetHit.Raise(shot);
        }
        else if (IsTotalBulletClearer(shot))
            EndBullet();
    }

    /// <summary>Whether a shot of the ship can remove enemy bullets at all.</summary>
    internal static bool CanBeRemovedBy(PlayerBullet? shot) =>
        shot != null && (IsBulletClearer(shot) || IsTotalBulletClearer(shot));

    static bool IsBulletClearer(PlayerBullet shot) =>
        shot.CanDestroyEnemyBullets || TheShip.Weapon?.IsBulletClearer(shot) == true;

    /// <summary>Whether the shot removes every bullet, even one with <see cref="CanResistClearers"/>.</summary>
    static bool IsTotalBulletClearer(PlayerBullet shot) =>
        shot.BulletType is PlayerBulletType.Ship13ThrownBlade or PlayerBulletType.Ship11FreezingRocket
        || TheShip.Weapon?.IsTotalBulletClearer(shot) == true;

    void ShowHit(float offsetY) => Explosions.Play("EffHitBull8", Transform.Position + new Vector2(0, offsetY));
}
