namespace Vantorix.Game;

/// <summary>
/// A beam over the full height of the field. It stays where it was created, and hits everything inside it or flying
/// into it.
/// </summary>
public abstract class BeamColumn : Component
{
    protected const float Width = 1.3f;
    protected const float Height = 14;
    const float WidenSeconds = 0.25f;

    /// <summary>Width of the warning line, as a fraction of the full width.</summary>
    const float WarningWidthFactor = 0.12f;

    public float LifeSeconds = 2;

    /// <summary>Seconds of warning, shown as a thin line, before the beam hits.</summary>
    public float WarningSeconds;
    public LineRenderer Beam = null!;

    /// <summary>Hits everything inside the beam when the warning ends. Contacts only count from then on.</summary>
    public WideLaser? FirstHitLaser;

    /// <summary>Seconds since the end of the warning; negative until then.</summary>
    float age;

    /// <summary>Builds the template of a column.</summary>
    protected static T Build<T>(GameObject root, string color, string effect)
        where T : BeamColumn, new()
    {
        root.Layer = CollisionLayers.PlayerBullet;
        // It has round ends, like the area that the first hit covers. Otherwise, an enemy that was hit there would be
        // hit again as soon as it touches the collider.
        root.Add<CapsuleCollider>().Size = new Vector2(Width, Height + Width);
        T column = root.Add<T>();
        LineRenderer beam = ShipLooks.AddChild(root, "Beam").Add<LineRenderer>();
        beam.Texture = Sprite.Load("effects/beam-wide");
        beam.Additive = true;
        beam.SortingLayer = "Effects";
        beam.Order = -3;
        beam.WorldSpace = false;
        beam.StartColor = Color.FromHex(color);
        beam.EndColor = beam.StartColor;
        beam.Points.AddRange([new Vector2(0, -Height / 2), new Vector2(0, Height / 2)]);
        column.Beam = beam;
        ShipLooks.AddEffect(root, "Particles", effect, Vector2.Zero).PlayOnEnable = true;
        return column;
    }

    protected override void OnSpawned() => age = -WarningSeconds;

    protected override void Update()
    {
        bool wasWarning = IsWarning;
        age += Time.Delta;
        if (wasWarning && !IsWarning)
            FirstHitLaser?.FireSingleShot();
        Beam.StartWidth = Width * 1.5f * GetCurrentWidthFactor();
        Beam.EndWidth = Beam.StartWidth;
        if (age >= LifeSeconds)
            Pools.Despawn(GameObject);
    }

    bool IsWarning => age < 0;

    /// <summary>The beam widens at its beginning, and narrows again at its end.</summary>
    float GetCurrentWidthFactor()
    {
        float minFactor = IsWarning ? WarningWidthFactor : 0;
        float secondsToNearerEnd = Math.Min(age, LifeSeconds - age);
        return Math.Clamp(secondsToNearerEnd / WidenSeconds, minFactor, 1);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (IsWarning)
            return;
        if (contact.OtherCollider.GetInParent<Enemy>() is { } enemy)
            OnHitEnemy(enemy);
        else if (contact.OtherCollider.GetInParent<Rock>() is { } rock)
            OnHitRock(rock);
    }

    protected abstract void OnHitEnemy(Enemy enemy);

    protected virtual void OnHitRock(Rock rock) { }
}
