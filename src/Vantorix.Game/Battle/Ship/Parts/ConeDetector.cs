using System.Numerics;

namespace Vantorix.Game;

/// <summary>Finds the colliders in a cone, including those that only touch its edges.</summary>
public class ConeDetector : Component
{
    static readonly Collider[] ColliderBuffer = new Collider[256];
    static readonly CastHit[] EdgeHitBuffer = new CastHit[64];

    public bool ShouldScanEveryFrame = true;

    /// <summary>Apex of the cone, which opens in this object's up direction.</summary>
    public Transform? ConeApex;

    /// <summary>Full opening angle in degrees.</summary>
    public float ConeAngle = 45;
    public float ConeLength = 10;
    public int DetectedLayers = CollisionLayers.GetMask("Enemy", "Wall");
    public readonly List<Collider> DetectedColliders = [];

    /// <summary>Raised after each scan that has found something.</summary>
    public Signal<List<Collider>> Detected { get; } = new();

    protected override void Update()
    {
        if (ShouldScanEveryFrame)
            Scan();
    }

    /// <summary>Returns the colliders in the cone. The list is reused by the next scan.</summary>
    public List<Collider> Scan()
    {
        DetectedColliders.Clear();
        Transform apex = ConeApex ?? Transform;
        float axis = Angles.FromDirection(apex.Up);
        int count = Physics.FindInCircle(apex.Position, ConeLength, ColliderBuffer, DetectedLayers);
        for (int i = 0; i < count; i++)
        {
            Vector2 offset = ColliderBuffer[i].Bounds.Center - apex.Position;
            bool isAtApex = offset.LengthSquared() < 1e-10f;
            if (isAtApex || Math.Abs(Angles.GetShortestTurn(axis, Angles.FromDirection(offset))) <= ConeAngle / 2)
                DetectedColliders.Add(ColliderBuffer[i]);
        }
        AddAlongEdge(apex.Position, axis + ConeAngle / 2);
        AddAlongEdge(apex.Position, axis - ConeAngle / 2);
        if (DetectedColliders.Count > 0)
            Detected.Raise(DetectedColliders);
        return DetectedColliders;
    }

    /// <summary>Adds what an edge of the cone crosses, because its centre may be outside.</summary>
    void AddAlongEdge(Vector2 from, float angle)
    {
        int count = Physics.RaycastAll(from, Angles.ToDirection(angle), ConeLength, EdgeHitBuffer, DetectedLayers);
        for (int i = 0; i < count; i++)
        {
            if (!DetectedColliders.Contains(EdgeHitBuffer[i].Collider))
                DetectedColliders.Add(EdgeHitBuffer[i].Collider);
        }
    }
}
