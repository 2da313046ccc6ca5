using System.Collections;

namespace Vantorix.Game;

/// <summary>The kinds of small mouths. Their numbers are part of the names of their templates.</summary>
public enum MouthKind
{
    /// <summary>It fires.</summary>
    Shooter = 1,

    /// <summary>It only hops about, and is dangerous to touch.</summary>
    Biter = 2,

    /// <summary>It swells with thorns.</summary>
    Thorny = 3,
}

/// <summary>A small mouth that hops about. A <see cref="MouthEnemy"/> has spat it out.</summary>
public sealed class SmallMouth : Component
{
    public MouthKind Kind = MouthKind.Shooter;
    public BossTurner? Turner;
    public RandomBossMove? Movement;
    public PatternGun? AimedGun;
    public PatternGun? StraightGun;
    public Transform? ThornRing;

    protected override void OnEnable()
    {
        if (Kind == MouthKind.Shooter)
            StartRoutine(Attack());
        else if (Kind == MouthKind.Thorny)
            StartRoutine(Swell());
    }

    /// <summary>
    /// Attacks in rounds of 8 seconds: with an aimed shot after 2 and after 4 seconds, and with one straight down after
    /// 6 seconds.
    /// </summary>
    IEnumerator Attack()
    {
        while (true)
        {
            Turner?.FaceShip();
            for (int shot = 0; shot < 2; shot++)
            {
                yield return Wait.Seconds(2);
                AimedGun?.StartShooting();
            }
            yield return Wait.Seconds(1);
            Turner?.KeepUpright();
            yield return Wait.Seconds(1);
            StraightGun?.StartShooting();
            yield return Wait.Seconds(2);
        }
    }

    IEnumerator Swell()
    {
        const float SwollenScale = 2;
        ThornRing!.LocalScale = Vector2.One;
        while (true)
        {
            yield return Wait.Seconds(3);
            ThornRing.TweenScale(SwollenScale, 1);
            yield return Wait.Seconds(3);
            ThornRing.TweenScale(1, 1);
        }
    }

    /// <summary>Removes the small mouth, because the one that has spat it out is gone.</summary>
    public void DespawnWithEffect()
    {
        if (!this.Exists() || !GameObject.IsActive)
            return;
        BattleEffects.Spawn("EnemyDeath", Transform.Position);
        Movement?.StopMoving();
        Pools.Despawn(GameObject);
    }
}
