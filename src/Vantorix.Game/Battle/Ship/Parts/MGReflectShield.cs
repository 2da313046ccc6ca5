using System.Numerics;

namespace Vantorix.Game;

/// <summary>Answers every pattern bullet that touches it with a shot back at whoever fired it.</summary>
public class MGReflectShield : Component
{
    /// <summary>Most random deviation in degrees.</summary>
    public float reflectOffset;
    public SkarvelBaseShot? reflectShot;
    public SkarvelBullet? _bullet;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Object.Get<SkarvelBullet>() is { } bullet)
            Reflect(bullet);
    }

    public void Reflect(SkarvelBullet bullet)
    {
        _bullet = bullet;
        if (reflectShot == null)
            return;
        Transform source = bullet.owner.IsAlive() ? bullet.owner.Transform : bullet.Transform;
        Vector2 way = source.Position - Transform.Position;
        reflectShot.Transform.Rotation = Angles.Of(way) - 90 + Rng.Range(-reflectOffset, reflectOffset);
        reflectShot.Shot();
    }
}
