namespace Vantorix.Game;

/// <summary>
/// A rope of linked physics bodies. The links are not children of the hook's object, where they would move along
/// rigidly instead of swinging.
/// </summary>
public partial class MGChain : Component
{
    public LineRenderer? lr;
    public int linkCount = 10;
    public string nodeTemplate = "";
    public Body hook = null!;

    /// <summary>Weight at the end of the chain.</summary>
    public Hinge? weight;
    public List<Transform> nodes = [];

    GameObject? links;

    protected override void Start() => Generate();

    public void Generate()
    {
        links = new GameObject("Links");
        nodes = [hook.Transform];
        for (int i = 0; i < linkCount; i++)
        {
            GameObject link = Templates.Create(nodeTemplate, parent: links.Transform);
            link.GetOrAdd<Body>();
            Hang(link.GetOrAdd<Hinge>());
        }
        if (weight.IsAlive())
        {
            weight.Transform.SetParent(links.Transform);
            Hang(weight);
        }
        Gather();
    }

    void Hang(Hinge link)
    {
        link.ConnectedObject = nodes[^1];
        nodes.Add(link.Transform);
    }

    /// <summary>Moves all nodes to the hook, from where they fall into place.</summary>
    void Gather() => nodes.ForEach(node => node.Position = hook.Transform.Position);

    protected override void OnEnable()
    {
        if (!links.IsAlive())
            return;
        links.SetActive(true);
        Gather();
    }

    protected override void OnDisable()
    {
        if (links.IsAlive())
            links.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (links.IsAlive())
            links.Destroy();
    }

    protected override void LateUpdate() => DrawChain();

    public void DrawChain()
    {
        if (!lr.IsAlive())
            return;
        lr.WorldSpace = true;
        lr.Points.Clear();
        foreach (Transform node in nodes)
            lr.Points.Add(node.Position);
    }
}

/// <summary>Draws a line from each node to the next while both are active.</summary>
public partial class MGSimpleLineChain : Component
{
    public List<LineRenderer> lrs = [];
    public List<Transform> nodes = [];
    public bool loop = true;
    public bool autoRefresh = true;
    public float textureScrollSpeed = 10;

    protected override void LateUpdate()
    {
        if (autoRefresh)
            Refresh();
    }

    public void Refresh()
    {
        for (int i = 0; i < lrs.Count; i++)
        {
            Transform? from = i < nodes.Count ? nodes[i] : null;
            Transform? to = null;
            if (i + 1 < nodes.Count)
                to = nodes[i + 1];
            else if (loop && nodes.Count > 0)
                to = nodes[0];
            Connect(from, to, lrs[i]);
            lrs[i].TextureOffset -= textureScrollSpeed * Time.Delta;
        }
    }

    public void Connect(Transform? from, Transform? to, LineRenderer line)
    {
        line.Enabled = from.IsAlive() && to.IsAlive() && from.GameObject.Active && to.GameObject.Active;
        if (!line.Enabled)
            return;
        line.WorldSpace = true;
        line.SetPoints(from!.Position, to!.Position);
    }
}

/// <summary>Detects what a trail touches.</summary>
public partial class MGTrailCollider : Component
{
    /// <summary>Maximum number of straight segments into which a long trail is split for the test.</summary>
    const int MaxSegments = 12;
    static readonly Hit[] Found = new Hit[32];

    public TrailRenderer? tr;
    public int maxPoints = 100;
    public int mask = 1 << Layers.Player;
    public float width = 1;
    public ParticleSystem? psHit;
    public List<Hit> hits = [];

    public Signal<List<Hit>> onCollide { get; } = new();

    protected override void Wake() => tr ??= Get<TrailRenderer>();

    protected override void PhysicsStep()
    {
        hits.Clear();
        int last = Math.Min(maxPoints, tr?.Points.Count ?? 0) - 1;
        int stride = last / MaxSegments + 1;
        for (int i = 0; i < last; i += stride)
        {
            Vector2 from = tr!.Points[i].At;
            Vector2 segment = tr.Points[Math.Min(last, i + stride)].At - from;
            int count = Physics.BoxCastAll(from, new Vector2(width), 0, segment, segment.Length(), Found, mask);
            for (int k = 0; k < count; k++)
            {
                if (!hits.Exists(hit => hit.Collider == Found[k].Collider))
                    hits.Add(Found[k]);
            }
        }
        if (hits.Count >= 2 && psHit.IsAlive())
        {
            foreach (Hit hit in hits)
            {
                psHit.Transform.Position = hit.Point;
                psHit.Play();
            }
        }
        if (hits.Count > 0)
            onCollide.Raise(hits);
    }
}
