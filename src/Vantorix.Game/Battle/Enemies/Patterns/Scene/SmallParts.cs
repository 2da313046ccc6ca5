using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends an effect object once its last particle is gone.</summary>
public partial class SkarvelAutoDespawnParticle : SkarvelComponent
{
    protected override void OnEnable() => StartRoutine(Watch());

    IEnumerator Watch()
    {
        ParticleSystem effect = Get<ParticleSystem>()!;
        do
            yield return Wait.Seconds(1);
        while (effect.IsAliveAny);
        GameObject.Destroy();
    }
}

/// <summary>Ends with its animation.</summary>
public partial class SkarvelExplosion : SkarvelComponent
{
    public void OnAnimationFinish() => GameObject.Destroy();
}

/// <summary>Flies straight on by itself.</summary>
public partial class SkarvelSimpleBullet : SkarvelComponent
{
    public int _Power = 1;
    public float _Speed = 10;

    protected override void OnEnable() => GetOrAdd<Body>().Velocity = Transform.Up * _Speed;
}
