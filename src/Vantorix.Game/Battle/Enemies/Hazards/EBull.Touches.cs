namespace Vantorix.Game;

public partial class EBull
{
    /// <summary>Handles a contact on the bullet's side. Whether the ship dies is decided by the ship.</summary>
    internal void Meet(GameObject other)
    {
        switch (other.Tag)
        {
            case "Player":
                MeetShip();
                break;
            case "BombDrone9Explose" or "destroyall":
                HitFloor();
                break;
            case "flore":
                MeetFloor();
                break;
            case "shield":
                ShowHit(other.Name == "blocker_noOffset" ? 0 : 0.5f);
                if (!canPierceShield)
                    HitFloor();
                break;
            case "bull":
                MeetShot(other.Get<BulletController>());
                break;
        }
    }

    void MeetShip()
    {
        if (TheShip.Body is not { } ship)
            return;
        if (isFrozenBull)
            ship.BeFrozenMove();
        elemental?.TouchShip();
        if (!ship.isEvading)
            HitFloor();
    }

    void MeetFloor()
    {
        if (floorDestroyDelay > 0 && flies.Life == 0)
            StartRoutine(EndLater(floorDestroyDelay, null));
        else
            HitFloor();
    }

    void MeetShot(BulletController? shot)
    {
        if (shot == null)
            return;
        if (!canIgnoreDestroyers && Destroys(shot))
        {
            DestroyByDestroyer();
            shot.onHitTarget.Raise(shot);
        }
        else if (Sweeps(shot))
            HitFloor();
    }

    /// <summary>Whether a shot of the ship can remove enemy bullets at all.</summary>
    internal static bool IsEndedBy(BulletController? shot) => shot != null && (Destroys(shot) || Sweeps(shot));

    static bool Destroys(BulletController shot) => shot.canDestroyEBulls || (shot.typeBull == BulletController.NIGHT_MARE && TheShip.Kind == 8);

    /// <summary>Whether the shot removes every bullet, even one with <see cref="canIgnoreDestroyers"/>.</summary>
    static bool Sweeps(BulletController shot) =>
        shot.typeBull is BulletController.BULLET_BLADE_13 or BulletController.BULLET_ROCKET_11
        || (shot.typeBull == BulletController.BULLET_SKILL10 && TheShip.Kind == 9);

    void ShowHit(float above) => GameManager.PlayOneShotExplosion("EffHitBull8", Transform.Position + new Vector2(0, above), false, 1);
}
