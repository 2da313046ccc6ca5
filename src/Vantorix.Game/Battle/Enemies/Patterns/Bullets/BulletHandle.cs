namespace Vantorix.Game;

/// <summary>A handle to one life of a pattern bullet. Once that life is over, using the handle has no effect.</summary>
public readonly record struct BulletHandle(int Id, int Life)
{
    public bool IsAlive => PatternField.IsAlive(this);

    public Vector2 Position
    {
        get => IsAlive ? PatternField.GetBullet(this).Position : default;
        set
        {
            if (IsAlive)
                PatternField.Place(this, value);
        }
    }

    /// <summary>Degrees, counter-clockwise; 0 is up.</summary>
    public float Heading
    {
        get => IsAlive ? PatternField.GetBullet(this).Heading : 0;
        set
        {
            if (IsAlive)
                PatternField.GetBullet(this).SetHeading(value);
        }
    }

    public float Speed
    {
        get => IsAlive ? PatternField.GetBullet(this).Speed : 0;
        set
        {
            if (IsAlive)
                PatternField.GetBullet(this).Speed = value;
        }
    }

    public Enemy? FiringEnemy => IsAlive ? PatternField.GetSteering(this).FiringEnemy : null;

    public BaseShot? SourceShot => IsAlive ? PatternField.GetSteering(this).SourceShot : null;

    /// <summary>The game object that moves with the bullet; null for a bullet that is only a sprite.</summary>
    public BulletObject? Object => IsAlive ? PatternField.GetSteering(this).Object : null;

    public void End() => PatternField.End(this);
}
