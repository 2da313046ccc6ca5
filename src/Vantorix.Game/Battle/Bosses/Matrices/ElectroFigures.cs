using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Nodes that draw figures of lightning on the field. They float into a formation and link up to a chain, one after
/// another. After a while the chain dissolves, and the nodes move on to another formation.
/// </summary>
public class ElectroFigures : Component
{
    const float FlightSeconds = 0.7f;
    const float DisappearSeconds = 0.5f;

    /// <summary>Number of formations after which the nodes disappear; null for no limit.</summary>
    public int? MaxFormations;

    /// <summary>How long a complete chain lasts.</summary>
    public float ChainSeconds = 4;

    /// <summary>How long the chain of the last formation lasts.</summary>
    public float LastChainSeconds = 6;

    /// <summary>Time between the end of a chain and the next formation.</summary>
    public float RegroupSeconds = 3;
    public Transform NodeContainer = null!;
    public string NodeTemplate = "Bosses/Common/ElectroNode";

    /// <summary>
    /// The formations. The children of each object are the places of the nodes, in the order of the chain.
    /// </summary>
    public Transform[] Formations = [];
    public List<Transform> UnusedFormations = [];
    public Transform? CurrentFormation;
    public List<ElectroNode> Nodes = [];
    public bool IsPlaying;

    /// <summary>Number of formations so far, including the current one.</summary>
    int formationCount;

    protected override void Wake()
    {
        int nodeCount = Formations.Max(static formation => formation.ChildCount);
        for (int i = 0; i < nodeCount; i++)
        {
            ElectroNode node = Templates.Create(NodeTemplate).Get<ElectroNode>()!;
            node.GameObject.SetActive(false);
            node.Transform.SetParent(NodeContainer);
            Nodes.Add(node);
        }
    }

    protected override void OnEnable()
    {
        formationCount = 0;
        Play();
    }

    protected override void OnDisable()
    {
        IsPlaying = false;
        Nodes.ForEach(static node => node.GameObject.SetActive(false));
    }

    /// <summary>Sends the nodes to the next formation, and links them up there.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;
        IsPlaying = true;
        formationCount++;
        ChooseFormation();
        StartRoutine(LinkNodes());
    }

    /// <summary>Chooses the next formation at random. None is repeated before all of them have been used.</summary>
    public void ChooseFormation()
    {
        if (UnusedFormations.Count == 0)
            UnusedFormations.AddRange(Formations);
        CurrentFormation = GameRandom.Pick(UnusedFormations);
        UnusedFormations.Remove(CurrentFormation);
        for (int i = 0; i < Nodes.Count; i++)
        {
            bool isNeeded = i < CurrentFormation.ChildCount;
            if (isNeeded)
                Nodes[i].TargetPosition = CurrentFormation.GetChild(i).Position;
            // The nodes come out of the boss. Later, they move from one formation to the next.
            if (isNeeded && formationCount == 1)
                Nodes[i].Transform.Position = (Transform.Parent ?? Transform).Position;
            Nodes[i].GameObject.SetActive(isNeeded);
        }
    }

    IEnumerator LinkNodes()
    {
        yield return Wait.Seconds(FlightSeconds);
        List<ElectroNode> chain = Nodes.FindAll(static node => node.GameObject.IsActive);
        for (int i = 0; i < chain.Count - 1; i++)
        {
            ElectroNode node = chain[i];
            node.AnnounceLink(chain[i + 1]);
            yield return Wait.Seconds(node.WarningSeconds);
            node.Link();
        }
        if (formationCount == MaxFormations)
        {
            yield return Wait.Seconds(LastChainSeconds);
            chain.ForEach(static node => node.Disappear());
            yield return Wait.Seconds(DisappearSeconds);
            GameObject.SetActive(false);
            yield break;
        }
        yield return Wait.Seconds(ChainSeconds);
        chain.ForEach(static node => node.ClearLink());
        yield return Wait.Seconds(RegroupSeconds);
        IsPlaying = false;
        Play();
    }
}
