using System.Numerics;

namespace Vantorix.Game;

/// <summary>A shield that answers a hit with a shot back at the shooter.</summary>
public class MGReflectShield : Component
{
    /// <summary>Tag of the objects that it answers.</summary>
    public string reflectedTag = "bull";

    /// <summary>Maximum random deviation in degrees.</summary>
    public float reflectOffset;

    /// <summary>
    /// Minimum seconds between two answers at the normal fire rate, because the player's ship never stops firing.
    /// </summary>
    public float rest;
    public SkarvelBaseShot? reflectShot;

    double readyAt;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != reflectedTag || Time.Now < readyAt)
            return;
        SkarvelBaseShot? shooter = contact.Object.Get<SkarvelBullet>()?.owner;
        Reflect(shooter.IsAlive() ? shooter.Transform : TheShip.Transform);
    }

    public void Reflect(Transform? source)
    {
        if (reflectShot == null || source == null)
            return;
        readyAt = Time.Now + rest * 100 / LevelDifficultController.FireRate;
        Vector2 offset = source.Position - Transform.Position;
        reflectShot.Transform.Rotation = Angles.Of(offset) - 90 + Rng.Range(-reflectOffset, reflectOffset);
        reflectShot.Shot();
    }
}
