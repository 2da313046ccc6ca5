namespace Vantorix.Game;

/// <summary>
/// A rope of linked physics bodies that swings from a hook. The links are not children of the hook's object, because
/// they would then move along with it instead of swinging.
/// </summary>
public partial class Chain : Component
{
    public LineRenderer? Line;
    public int LinkCount = 10;
    public string LinkTemplate = "";
    public PhysicsBody Hook = null!;

    /// <summary>Weight at the end of the chain.</summary>
    public Hinge? Weight;

    /// <summary>The hook, the links and the weight, from one end to the other.</summary>
    public List<Transform> Nodes = [];

    GameObject? links;

    protected override void Start() => CreateLinks();

    public void CreateLinks()
    {
        links = new GameObject("Links");
        Nodes = [Hook.Transform];
        for (int i = 0; i < LinkCount; i++)
        {
            GameObject link = Templates.Create(LinkTemplate, parent: links.Transform);
            link.GetOrAdd<PhysicsBody>();
            AttachToLastNode(link.GetOrAdd<Hinge>());
        }
        if (Weight.Exists())
        {
            Weight.Transform.SetParent(links.Transform);
            AttachToLastNode(Weight);
        }
        GatherAtHook();
    }

    void AttachToLastNode(Hinge link)
    {
        link.ConnectedObject = Nodes[^1];
        Nodes.Add(link.Transform);
    }

    /// <summary>Moves all nodes to the hook, from where they fall into place.</summary>
    void GatherAtHook() => Nodes.ForEach(node => node.Position = Hook.Transform.Position);

    protected override void OnEnable()
    {
        if (!links.Exists())
            return;
        links.SetActive(true);
        GatherAtHook();
    }

    protected override void OnDisable()
    {
        if (links.Exists())
            links.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (links.Exists())
            links.Destroy();
    }

    protected override void LateUpdate() => DrawChain();

    public void DrawChain()
    {
        if (!Line.Exists())
            return;
        Line.WorldSpace = true;
        Line.Points.Clear();
        foreach (Transform node in Nodes)
            Line.Points.Add(node.Position);
    }
}

/// <summary>Draws a line from each node to the next while both are active.</summary>
public partial class SimpleLineChain : Component
{
    public List<LineRenderer> Lines = [];
    public List<Transform> Nodes = [];

    /// <summary>Whether the last node is connected with the first.</summary>
    public bool IsLoop = true;
    public float TextureScrollSpeed = 10;

    protected override void LateUpdate()
    {
        for (int i = 0; i < Lines.Count; i++)
        {
            Transform? from = i < Nodes.Count ? Nodes[i] : null;
            Transform? to = null;
            if (i + 1 < Nodes.Count)
                to = Nodes[i + 1];
            else if (IsLoop && Nodes.Count > 0)
                to = Nodes[0];
            Connect(from, to, Lines[i]);
            Lines[i].TextureOffset -= TextureScrollSpeed * Time.Delta;
        }
    }

    static void Connect(Transform? from, Transform? to, LineRenderer line)
    {
        line.Enabled = from.Exists() && to.Exists() && from.GameObject.IsActive && to.GameObject.IsActive;
        if (!line.Enabled)
            return;
        line.WorldSpace = true;
        line.SetPoints(from!.Position, to!.Position);
    }
}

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
            AddHitsBetween(Trail!.Points[i].At, Trail.Points[Math.Min(last, i + pointsPerSegment)].At);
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
