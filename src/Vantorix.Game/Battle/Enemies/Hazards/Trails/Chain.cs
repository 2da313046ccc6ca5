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

    protected override void Start()
    {
        links = CreateLinks();
        ShowLinks(links);
    }

    GameObject CreateLinks()
    {
        GameObject links = new("Links", active: false);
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
        return links;
    }

    void AttachToLastNode(Hinge link)
    {
        link.ConnectedObject = Nodes[^1];
        Nodes.Add(link.Transform);
    }

    protected override void OnEnable()
    {
        if (links.Exists())
            ShowLinks(links);
    }

    /// <summary>Moves the links and the weight to the hook, from where they fall into place.</summary>
    void ShowLinks(GameObject links)
    {
        links.SetActive(true);
        foreach (Transform node in Nodes.Skip(1))
        {
            node.Place(Hook.Transform.Position, 0);
            node.GameObject.Get<PhysicsBody>()?.Halt();
        }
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
