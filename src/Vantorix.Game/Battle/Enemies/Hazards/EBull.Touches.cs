/*
 * Reacts to what an enemy bullet touches, starting from the contact callback, which passes the
 * other object to HandleContact. Its tag picks the reaction, and an unlisted tag does nothing.
 * Reactions that remove the bullet go through HitFloor, which ends the represented pattern bullet
 * if that has life left, and otherwise this object.
 */
namespace Vantorix.Game;

public partial class EBull
{
    /// <summary>Handles a contact on the bullet's side. Whether the ship dies is decided by the ship.</summary>
    internal void HandleContact(GameObject other)
    {
        switch (other.Tag)
        {
            case "Player":
                HandleShip();
                break;
            case "BombDrone9Explose" or "destroyall":
                HitFloor();
                break;
            case "flore":
                HandleFloor();
                break;
            case "shield":
                ShowHit(other.Name == "blocker_noOffset" ? 0 : 0.5f);
                // A piercing bullet shows the hit effect too, but flies on.
                if (!canPierceShield)
                    HitFloor();
                break;
            case "bull":
                HandleShot(other.Get<BulletController>());
                break;
        }
    }

    void HandleShip()
    {
        if (TheShip.Player is not { } ship)
            return;
        // Freezing and the element also reach an evading ship; evasion only keeps the bullet from
        // ending.
        if (isFrozenBull)
            ship.BeFrozenMove();
        elemental?.TouchShip();
        if (!ship.isEvading)
            HitFloor();
    }

    void HandleFloor()
    {
        // EndLater releases this object itself, so the delay applies only when no living pattern
        // bullet is represented. Passing null leaves the collider on during the wait.
        if (floorDestroyDelay > 0 && representedBullet.Life == 0)
            StartRoutine(EndLater(floorDestroyDelay, null));
        else
            HitFloor();
    }

    void HandleShot(BulletController? shot)
    {
        if (shot == null)
            return;
        // A resistant bullet skips this branch even for a matching shot, but can still end below,
        // without the effect or the onHitTarget event.
        if (!canIgnoreDestroyers && DestroysBullets(shot))
        {
            DestroyByDestroyer();
            shot.onHitTarget.Raise(shot);
        }
        else if (DestroysAllBullets(shot))
            HitFloor();
    }

    /// <summary>Whether a shot of the ship can remove enemy bullets at all.</summary>
    internal static bool CanBeRemovedBy(BulletController? shot) =>
        shot != null && (DestroysBullets(shot) || DestroysAllBullets(shot));

    static bool DestroysBullets(BulletController shot) =>
        shot.canDestroyEBulls || (shot.typeBull == BulletController.NIGHT_MARE && TheShip.Index == ShipIndex.Ship9);

    /// <summary>Whether the shot removes every bullet, even one with <see cref="canIgnoreDestroyers"/>.</summary>
    static bool DestroysAllBullets(BulletController shot) =>
        shot.typeBull is BulletController.BULLET_BLADE_13 or BulletController.BULLET_ROCKET_11
        || (shot.typeBull == BulletController.BULLET_SKILL10 && TheShip.Index == ShipIndex.Ship10);

    void ShowHit(float offsetY) =>
        GameManager.PlayOneShotExplosion("EffHitBull8", Transform.Position + new Vector2(0, offsetY), false, 1);
}
