using System.Numerics;

namespace Vantorix.Game;

/// <summary>A shield that answers a hit with a shot back at the shooter.</summary>
public class ReflectShield : Component
{
    /// <summary>Tag of the objects that it answers.</summary>
    public string ReflectedTag = "bull";

    /// <summary>Maximum random deviation in degrees.</summary>
    public float MaxDeviation;

    /// <summary>
    /// Minimum seconds between two answers, because the player's ship never stops firing. Players on a losing streak
    /// get longer breaks, as from all enemy fire.
    /// </summary>
    public float MinInterval;
    public BaseShot? ReflectedShot;

    double nextReflectionTime;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != ReflectedTag || Time.Now < nextReflectionTime)
            return;
        BaseShot? shooter = contact.Object.Get<BulletObject>()?.SourceShot;
        Reflect(shooter.IsAlive() ? shooter.Transform : TheShip.Transform);
    }

    public void Reflect(Transform? source)
    {
        if (ReflectedShot == null || source == null)
            return;
        nextReflectionTime = Time.Now + MinInterval * 100 / LosingStreakHelp.FireRatePercent;
        float rotationToSource = Angles.Of(source.Position - Transform.Position) - 90;
        ReflectedShot.Transform.Rotation = rotationToSource + GameRandom.Range(-MaxDeviation, MaxDeviation);
        ReflectedShot.FireShot();
    }
}
