namespace Vantorix.Game;

// Stuns and freezes by the ship's bullets. A stunned enemy only stops, but a frozen one cannot fire either. The timers
// run on Enemy, because those of this component are cancelled with its flight.
public partial class EnemyFlight
{
    public bool IsStunned;

    /// <summary>The object whose moves a freeze stops. For a part of a boss, that is the whole boss.</summary>
    GameObject MovedObject => Enemy.IsBossOrPart && Enemy.BossMove.Exists() ? Enemy.BossMove.GameObject : GameObject;

    protected override void OnContactBegin(Contact contact) => OnHitBy(contact.Object);

    public void OnHitBy(GameObject other)
    {
        if (other.Tag != ContactTags.PlayerShot || other.Get<PlayerBullet>() is not { } shot || !GameObject.IsActive)
            return;
        Jump.ReactToHit();
        switch (shot.BulletType)
        {
            case PlayerBulletType.Ship7ShowerShot when CanBeStunned:
                Stun(GetShip7StunSeconds());
                return;
            case PlayerBulletType.Ship11SmallShot when CanBeStunned:
                Stun(1);
                return;
            case PlayerBulletType.Drone6FreezingBullet or PlayerBulletType.Ship11FreezingRocket:
                Freeze(Enemy.IsBossOrPart ? 2 : 3);
                return;
        }
        // EnemyHits also does this, but only if the hit takes effect. This freezes an enemy whose shield has blocked
        // it.
        FreezeByShot(shot);
    }

    /// <summary>Returns for how long a shot of ship 7 stuns, which depends on the skin of the ship.</summary>
    static float GetShip7StunSeconds()
    {
        const int Ship = 7;
        return BattleSkins.GetSkin(Ship) switch
        {
            1 => 1,
            2 => 1.5f,
            _ => 0.5f,
        };
    }

    /// <summary>Freezes the enemy if the shot is one that does so.</summary>
    internal void FreezeByShot(PlayerBullet shot)
    {
        bool isSpared = shot.ShouldNotFreezeNearBottom && Transform.Position.Y <= Battlefield.FreezeProofBelowY;
        if (shot.FreezeSeconds > 0 && !isSpared)
            Freeze(Enemy.IsBossOrPart ? shot.FreezeSeconds * 2 / 3 : shot.FreezeSeconds);
    }

    public void Stun(float seconds)
    {
        if (IsStunned)
            return;
        IsStunned = true;
        Tweens.PauseAll(GameObject);
        Enemy.CallLater(EndStun, seconds);
    }

    public void EndStun()
    {
        IsStunned = false;
        if (!Enemy.Status.IsFrozen)
            Tweens.ResumeAll(GameObject);
    }

    public void Freeze(float seconds)
    {
        if (
            Enemy.Status.IsFrozen
            || Enemy.IsPrizeCarrier
            || Enemy.IsTeleporting
            || !Enemy.IsInsideScreen
            || !GameObject.IsActive
        )
            return;
        if (Enemy.Status.SlowSecondsLeft > 0)
            Enemy.Status.RemoveSlow();
        BattleEffects.Spawn("PooledBlueHit", Transform.Position + new Vector2(0, 0.5f));
        Tweens.PauseAll(MovedObject);
        if (!Enemy.IsBossOrPart)
            Enemy.ShowIce();
        Enemy.Status.IsFrozen = true;
        Enemy.Guns.RefreshPause();
        Enemy.CallLater(Thaw, seconds);
    }

    public void Thaw()
    {
        if (!GameObject.IsActive || !Enemy.Status.IsFrozen)
            return;
        Enemy.Status.IsFrozen = false;
        Enemy.Guns.RefreshPause();
        if (!IsStunned)
            Tweens.ResumeAll(MovedObject);
        Explosions.Play("VioletHit", Transform.Position);
        // A frozen enemy has not been able to fire. Its shots start anew, so that the next one does not come at once.
        Enemy.Fire.Resume();
        if (Enemy.IsBossOrPart)
            return;
        Enemy.Ice?.Hide();
        Enemy.StartAnimation();
    }
}
