namespace Vantorix.Game;

// What an enemy bullet does when it touches something.
public partial class EnemyBullet
{
    /// <summary>
    /// Name of small shields. A bullet that hits one shows its effect right there, and not half a unit above.
    /// </summary>
    internal const string SmallShieldName = "blocker_noOffset";

    /// <summary>Handles a contact on the bullet's side. Whether the ship dies is decided by the ship.</summary>
    internal void HandleContact(GameObject other)
    {
        switch (other.Tag)
        {
            case ContactTags.Ship:
                AffectShip();
                break;
            case ContactTags.DroneBombExplosion or ContactTags.ClearingBlast or ContactTags.Floor:
                EndBullet();
                break;
            case ContactTags.ShipShield:
                ShowHit(other.Name == SmallShieldName ? 0 : 0.5f);
                if (!CanPierceShield)
                    EndBullet();
                break;
            case ContactTags.PlayerShot when other.Get<PlayerBullet>() is { } shot:
                EndIfClearedBy(shot);
                break;
        }
    }

    /// <summary>Freezes the ship or applies an element to it, and ends unless the ship evades the bullet.</summary>
    void AffectShip()
    {
        if (TheShip.Player is not { } ship)
            return;
        if (CanFreezeShip)
            ship.IceBlock.Start();
        ElementOnHit?.AffectShip();
        if (!ship.Cloak.IsEvading)
            EndBullet();
    }

    void EndIfClearedBy(PlayerBullet shot)
    {
        if (!CanResistClearers && ClearsMostBullets(shot))
        {
            ClearWithEffect();
            shot.TargetHit.Raise(shot);
        }
        else if (ClearsAllBullets(shot))
        {
            EndBullet();
        }
    }

    /// <summary>Whether a shot of the ship can remove enemy bullets at all.</summary>
    internal static bool CanBeRemovedBy(PlayerBullet? shot) =>
        shot != null && (ClearsMostBullets(shot) || ClearsAllBullets(shot));

    /// <summary>Whether the shot removes all bullets but those with <see cref="CanResistClearers"/>.</summary>
    static bool ClearsMostBullets(PlayerBullet shot) =>
        shot.CanDestroyEnemyBullets || TheShip.Weapon?.ClearsMostBullets(shot) == true;

    /// <summary>Whether the shot removes every bullet, whatever it resists.</summary>
    static bool ClearsAllBullets(PlayerBullet shot) =>
        shot.BulletType is PlayerBulletType.Ship13ThrownBlade or PlayerBulletType.Ship11FreezingRocket
        || TheShip.Weapon?.ClearsAllBullets(shot) == true;

    void ShowHit(float offsetY) => Explosions.Play("BlueHit", Transform.Position + new Vector2(0, offsetY));
}
