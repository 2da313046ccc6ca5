namespace Vantorix.Game;

/// <summary>Anything by which a skill touches its enemies: a shot, a blade, a ball. It flies by itself and tells its skill what it meets.</summary>
public sealed class SkillShot : Component
{
    /// <summary>A little outside the view.</summary>
    const float Side = 4.4f, Top = 7.4f;

    public UniverseXSkill? Owner;

    /// <summary>For skills with several kinds of shots.</summary>
    public int Kind;

    /// <summary>Units a second up its own axis.</summary>
    public float Speed;

    /// <summary>Shows the picture of the skill's level; none for a shot with a look of its own.</summary>
    public SpriteRenderer? picture;

    public bool StaysOutside;

    /// <summary>Turns towards it as long as it lives, by so many degrees an update at most.</summary>
    public Transform? Aim;
    public float Turn;

    Collider? shape;

    protected override void Wake() => shape = Get<Collider>();

    protected override void OnSpawned()
    {
        (Owner, Kind, Speed, StaysOutside, Aim) = (null, 0, 0, false, null);
        Transform.LocalScale = Vector2.One;
        Hits(true);
    }

    public void Dress(Sprite? look)
    {
        if (picture != null && look != null)
            picture.Sprite = look;
    }

    public void Fly(float unitsPerSecond) => Speed = unitsPerSecond;

    /// <summary>Whether it touches anything.</summary>
    public void Hits(bool on)
    {
        if (shape != null)
            shape.Enabled = on;
    }

    /// <summary>Goes back to its pool, after a while in which it touches nothing more.</summary>
    public void End(float after = 0)
    {
        if (after > 0)
            Hits(false);
        Pools.Despawn(GameObject, after);
    }

    protected override void Update()
    {
        if (Speed == 0)
            return;
        if (Aim is { GameObject: { IsDestroyed: false, Active: true } } && Aim.GameObject.Get<IDamageable>() is not { Hp: <= 0 })
            Transform.Rotation = Angles.Towards(Transform.Rotation, TargetDetection.AngleTo(Transform.Position, Aim.Position), Turn);
        Vector2 at = Transform.Position + Transform.Up * (Speed * Time.Delta);
        Transform.Position = at;
        if (!StaysOutside && (Math.Abs(at.X) > Side || Math.Abs(at.Y) > Top))
            Owner?.OnLeave(this);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (Owner == null)
            return;
        if (contact.Layer == Layers.Enemy && IDamageable.Of(contact.Other) is { } target)
            Owner.OnHit(this, target);
        else if (contact.Layer == Layers.EnemyBullet && contact.Object.Get<IDealDamageable>() is { } bullet)
            Owner.OnBullet(this, bullet);
    }
}
