using System.Numerics;

namespace Vantorix.Game;

/// <summary>A shield that answers a hit with a shot at whoever has fired the bullet.</summary>
public class ReflectShield : Component
{
    /// <summary>Tag of the bullets that the shield answers.</summary>
    public string ReflectedTag = ContactTags.PlayerShot;

    /// <summary>Degrees by which a shot can miss its aim.</summary>
    public float MaxDeviation;

    /// <summary>
    /// Minimum seconds between two answers, because the player's ship never stops firing. For players on a losing
    /// streak, the breaks are longer, like those between all enemy shots.
    /// </summary>
    public float MinInterval;
    public BaseShot? ReflectedShot;

    double nextReflectionTime;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != ReflectedTag || Time.Now < nextReflectionTime)
            return;
        BaseShot? shooter = contact.Object.Get<BulletObject>()?.SourceShot;
        Reflect(shooter.Exists() ? shooter.Transform : TheShip.Transform);
    }

    /// <summary>Fires at <paramref name="source"/>.</summary>
    public void Reflect(Transform? source)
    {
        if (ReflectedShot == null || source == null)
            return;
        nextReflectionTime = Time.Now + MinInterval * 100 / LosingStreakHelp.FireRatePercent;
        float rotationToSource = Angles.FromDirection(source.Position - Transform.Position) - 90;
        ReflectedShot.Transform.Rotation = rotationToSource + GameRandom.Range(-MaxDeviation, MaxDeviation);
        ReflectedShot.FireShot();
    }
}
