using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Nodes that float into a formation and link up to a chain, one after another. After a while the chain dissolves, and
/// the nodes move on to another formation.
/// </summary>
public class MGElectroMatrix : Component
{
    /// <summary>Number of formations after the first; -1 for no limit.</summary>
    public int loops = -1;
    public int curLoops = -1;
    public float disableDelay = 6;
    public float lingerDelay = 4;
    public float swapDelay = 3;
    public Transform nodeContainer = null!;
    public string nodeTemplate = "Bosses/Common/ElectroNode";

    /// <summary>
    /// The formations. The children of each object are the places of the nodes, in the order of the chain.
    /// </summary>
    public Transform[] waypointLists = [];
    public List<Transform> curWPLists = [];
    public Transform? curList;
    public List<MGElectroMatrix_Node> nodes = [];
    public bool playOnEnable = true;
    public bool isFirstTime = true;
    public bool isPlaying;

    protected override void Wake()
    {
        int nodeCount = waypointLists.Max(static formation => formation.ChildCount);
        for (int i = 0; i < nodeCount; i++)
        {
            MGElectroMatrix_Node node = Templates.Create(nodeTemplate).Get<MGElectroMatrix_Node>()!;
            node.GameObject.SetActive(false);
            node.Transform.SetParent(nodeContainer);
            nodes.Add(node);
        }
    }

    protected override void OnEnable()
    {
        isFirstTime = true;
        if (playOnEnable)
            Play();
    }

    protected override void OnDisable()
    {
        isPlaying = false;
        nodes.ForEach(static node => node.GameObject.SetActive(false));
    }

    public void Play()
    {
        if (isPlaying)
            return;
        isPlaying = true;
        SwapWaypoints();
        curLoops = isFirstTime ? loops : curLoops - 1;
        isFirstTime = false;
        StartRoutine(Link());
    }

    /// <summary>Chooses the next formation at random. None is repeated before all of them have been used.</summary>
    public void SwapWaypoints()
    {
        if (curWPLists.Count == 0)
            curWPLists.AddRange(waypointLists);
        curList = Rng.Pick(curWPLists);
        curWPLists.Remove(curList);
        for (int i = 0; i < nodes.Count; i++)
        {
            bool isNeeded = i < curList.ChildCount;
            if (isNeeded)
                nodes[i].targetPos = curList.Child(i).Position;
            if (isNeeded && isFirstTime)
                nodes[i].Transform.Position = (Transform.Parent ?? Transform).Position;
            nodes[i].GameObject.SetActive(isNeeded);
        }
    }

    IEnumerator Link()
    {
        yield return Wait.Seconds(0.7f);
        List<MGElectroMatrix_Node> chain = nodes.FindAll(static node => node.GameObject.Active);
        for (int i = 1; i < chain.Count; i++)
        {
            chain[i - 1].Prepare(chain[i]);
            yield return Wait.Seconds(chain[i - 1].linkNextDelay);
            chain[i - 1].Link();
        }
        if (curLoops == 0)
        {
            yield return Wait.Seconds(disableDelay);
            chain.ForEach(static node => node.Disappear());
            yield return Wait.Seconds(0.5f);
            GameObject.SetActive(false);
            yield break;
        }
        yield return Wait.Seconds(lingerDelay);
        chain.ForEach(static node => node.ClearLink());
        yield return Wait.Seconds(swapDelay);
        isPlaying = false;
        Play();
    }
}

/// <summary>
/// A node that floats around its place. The line to the next node is thin and harmless while it forms, and deadly
/// afterwards.
/// </summary>
public class MGElectroMatrix_Node : Component
{
    public string acLinked = "boss-zap";

    /// <summary>The harmless line that announces the link, and the deadly one.</summary>
    public MGBoxCol2DLine prepLine = null!;
    public MGBoxCol2DLine lineBox = null!;
    public Transform floatContainer = null!;
    public float linkNextDelay = 1;
    public float moveSpeed = 1.5f;
    public float floatRange = 0.25f;
    public float floatDur = 1;
    public Vector2 targetPos;

    protected override void OnEnable()
    {
        ClearLink();
        floatContainer.LocalScale = new Vector2(0.01f);
        floatContainer.TweenScale(1, 0.4f).Ease(Ease.OutElastic).Delay(0.3f);
        Float();
    }

    void Float()
    {
        Vector2 position = new(Rng.Range(-floatRange, floatRange), Rng.Range(-floatRange, floatRange));
        floatContainer.TweenLocalPosition(position, floatDur).Ease(Ease.InOutQuad).OnComplete(Float);
    }

    protected override void OnDisable() => Tweens.KillAll(floatContainer);

    protected override void Update() =>
        Transform.Position += (targetPos - Transform.Position) * Math.Clamp(Time.Delta * moveSpeed, 0, 1);

    public void Prepare(MGElectroMatrix_Node next)
    {
        prepLine.target = lineBox.target = next.floatContainer;
        prepLine.GameObject.SetActive(true);
    }

    public void Link()
    {
        prepLine.GameObject.SetActive(false);
        lineBox.GameObject.SetActive(true);
        SoundManager.Instance.PlaySoundFx(acLinked, 0.6f, 0.05f);
    }

    public void ClearLink()
    {
        prepLine.GameObject.SetActive(false);
        lineBox.GameObject.SetActive(false);
    }

    public void Disappear()
    {
        ClearLink();
        floatContainer.TweenScale(0.01f, 0.3f).OnComplete(() => GameObject.SetActive(false));
    }
}
