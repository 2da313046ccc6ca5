using System.Numerics;

namespace Vantorix.Game;

/// <summary>Finds the colliders in a cone, including those that only touch its edges.</summary>
public class ConeObjectDetector2D : Component
{
    static readonly Collider[] ColliderBuffer = new Collider[256];
    static readonly Hit[] EdgeHitBuffer = new Hit[64];

    public bool autoUpdate = true;

    /// <summary>Apex of the cone, which opens in this object's up direction.</summary>
    public Transform? coneApex;

    /// <summary>Full opening angle in degrees.</summary>
    public float coneAngle = 45;
    public float coneLength = 10;
    public int detectionLayer = Layers.Mask("Enemy", "Wall");
    public readonly List<Collider> detectedColliders = [];

    public Signal<List<Collider>> onDetected { get; } = new();

    protected override void Update()
    {
        if (autoUpdate)
            Scan();
    }

    /// <summary>Returns the colliders in the cone. The list is reused by the next scan.</summary>
    public List<Collider> Scan()
    {
        detectedColliders.Clear();
        Transform apex = coneApex ?? Transform;
        float axis = Angles.Of(apex.Up);
        int count = Physics.OverlapCircle(apex.Position, coneLength, ColliderBuffer, detectionLayer);
        for (int i = 0; i < count; i++)
        {
            Vector2 offset = ColliderBuffer[i].Bounds.Center - apex.Position;
            if (offset.LengthSquared() < 1e-10f || Math.Abs(Angles.Delta(axis, Angles.Of(offset))) <= coneAngle / 2)
                detectedColliders.Add(ColliderBuffer[i]);
        }
        AddAlongEdge(apex.Position, axis + coneAngle / 2);
        AddAlongEdge(apex.Position, axis - coneAngle / 2);
        if (detectedColliders.Count > 0)
            onDetected.Raise(detectedColliders);
        return detectedColliders;
    }

    void AddAlongEdge(Vector2 from, float angle)
    {
        int count = Physics.RaycastAll(from, Angles.Direction(angle), coneLength, EdgeHitBuffer, detectionLayer);
        for (int i = 0; i < count; i++)
        {
            if (!detectedColliders.Contains(EdgeHitBuffer[i].Collider))
                detectedColliders.Add(EdgeHitBuffer[i].Collider);
        }
    }
}
