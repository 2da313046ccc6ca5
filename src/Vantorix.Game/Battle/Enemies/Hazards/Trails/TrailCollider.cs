namespace Vantorix.Game;

/// <summary>
/// Detects when a trail touches the player's ship. For this, it replaces the trail by a few straight segments between
/// some of its points.
/// </summary>
public partial class TrailCollider : Component
{
    const int MaxSegments = 12;
    static readonly CastHit[] HitBuffer = new CastHit[32];

    public TrailRenderer? Trail;

    /// <summary>Number of points that count, beginning with the oldest.</summary>
    public int MaxPoints = 100;
    public float Width = 1;

    /// <summary>What the trail touches at the moment, with one entry for each collider.</summary>
    public List<CastHit> Hits = [];

    /// <summary>Raised in each physics step in which the trail touches something.</summary>
    public Signal<List<CastHit>> Touched { get; } = new();

    protected override void Wake() => Trail ??= Get<TrailRenderer>();

    protected override void PhysicsStep()
    {
        Hits.Clear();
        int last = Math.Min(MaxPoints, Trail?.Points.Count ?? 0) - 1;
        int pointsPerSegment = last / MaxSegments + 1;
        for (int i = 0; i < last; i += pointsPerSegment)
            AddHitsBetween(Trail!.Points[i].Position, Trail.Points[Math.Min(last, i + pointsPerSegment)].Position);
        if (Hits.Count > 0)
            Touched.Raise(Hits);
    }

    void AddHitsBetween(Vector2 from, Vector2 to)
    {
        Vector2 segment = to - from;
        int count = Physics.BoxCastAll(
            from,
            new Vector2(Width),
            0,
            segment,
            segment.Length(),
            HitBuffer,
            1 << CollisionLayers.Player
        );
        for (int i = 0; i < count; i++)
        {
            if (!Hits.Exists(hit => hit.Collider == HitBuffer[i].Collider))
                Hits.Add(HitBuffer[i]);
        }
    }
}
