using System.Collections;

namespace Vantorix.Game;

/// <summary>A small mouth that hops about: one kind fires, one only bites, one swells with thorns.</summary>
public sealed class SmallMouth : Component
{
    const int ShooterKind = 1;
    const int ThornyKind = 3;

    /// <summary>1 for the mouths that fire, 2 for those that only bite, 3 for those with thorns.</summary>
    public int Kind = ShooterKind;
    public BossTurner? Turner;
    public RandomBossMove? Movement;
    public PatternGun? AimedGun;
    public PatternGun? StraightGun;
    public Transform? ThornRing;

    protected override void OnEnable()
    {
        if (Kind == ShooterKind)
            StartRoutine(Attack());
        if (Kind == ThornyKind)
            StartRoutine(Swell());
    }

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

    /// <summary>Destroys it once the mouth that spat it out is gone.</summary>
    public void DespawnWithEffect()
    {
        if (!this.Exists() || !GameObject.IsActive)
            return;
        BattleEffects.Spawn("EffDie", Transform.Position);
        Movement?.StopMoving();
        Pools.Despawn(GameObject);
    }
}
