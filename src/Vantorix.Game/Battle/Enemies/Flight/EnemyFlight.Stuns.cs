namespace Vantorix.Game;

// Stuns and freezes by the ship's bullets. Their timers run on Enemy, because this component's own are cancelled with
// its flight.
public partial class EnemyFlight
{
    public bool IsStunned;

    /// <summary>The object whose moves a freeze stops. For a part of a boss, that is the whole boss.</summary>
    GameObject MovedObject => Enemy.IsBossOrPart && Enemy.BossMove.Exists() ? Enemy.BossMove.GameObject : GameObject;

    protected override void OnContactBegin(Contact contact) => OnHitBy(contact.Object);

    public void OnHitBy(GameObject other)
    {
        if (other.Tag != "bull" || other.Get<PlayerBullet>() is not { } shot || !GameObject.IsActive)
            return;
        Jump.ReactToHit();
        switch (shot.BulletType)
        {
            case PlayerBulletType.Ship7ShowerShot when CanBeStunned:
                float seconds = BattleSkins.GetSkinRef(7) switch
                {
                    1 => 1,
                    2 => 1.5f,
                    _ => 0.5f,
                };
                Stun(seconds);
                return;
            case PlayerBulletType.Ship11SmallShot when CanBeStunned:
                Stun(1);
                return;
            case PlayerBulletType.Drone6FreezingBullet or PlayerBulletType.Ship11FreezingRocket:
                Freeze(Enemy.IsBossOrPart ? 2 : 3);
                return;
        }
        // A shot that flies on also freezes an enemy behind a shield.
        FreezeIfShotDoes(shot);
    }

    internal void FreezeIfShotDoes(PlayerBullet shot)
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
        BattleEffects.Spawn("EffHitBull8Skin1", Transform.Position + new Vector2(0, 0.5f));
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
        Explosions.Play("EffHitBull7", Transform.Position);
        Enemy.Fire.Resume();
        if (Enemy.IsBossOrPart)
            return;
        Enemy.Ice?.Hide();
        Enemy.StartAnimation();
    }
}
