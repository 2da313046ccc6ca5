namespace Vantorix.Game;

/// <summary>One life of one pattern bullet, for whoever must remember it. All is quiet once that life is over.</summary>
public readonly record struct PatternBullet(int Id, int Life)
{
    public bool IsAlive => PatternField.IsAlive(this);

    public Vector2 Position
    {
        get => IsAlive ? PatternField.Of(this).Position : default;
        set
        {
            if (IsAlive)
                PatternField.Place(this, value);
        }
    }

    /// <summary>Degrees, 0 up, counter-clockwise.</summary>
    public float Heading
    {
        get => IsAlive ? PatternField.Of(this).Heading : 0;
        set
        {
            if (IsAlive)
                PatternField.Of(this).Head(value);
        }
    }

    public float Speed
    {
        get => IsAlive ? PatternField.Of(this).Speed : 0;
        set
        {
            if (IsAlive)
                PatternField.Of(this).Speed = value;
        }
    }

    public Enemy? FireEnemy => IsAlive ? PatternField.SteeringOf(this).FireEnemy : null;

    /// <summary>The shot that fired it.</summary>
    public SkarvelBaseShot? Owner => IsAlive ? PatternField.SteeringOf(this).Owner : null;

    /// <summary>The object that flies along; none for bullets that are a mere picture.</summary>
    public SkarvelBullet? Object => IsAlive ? PatternField.SteeringOf(this).Object : null;

    public void End() => PatternField.End(this);
}
