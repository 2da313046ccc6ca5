namespace Vantorix.Game;

// Lights up a section of the body, which then fires while the snake keeps moving.
public partial class Snake
{
    /// <summary>For each group of this many nodes, one more node fires.</summary>
    public int NodesPerFiringNode = 4;
    public readonly List<SnakeNode> FiringNodes = [];

    public void StartSectionFire()
    {
        List<SnakeNode> body = BodyNodes;
        if (AreNodesScattered || body.Count == 0)
            return;
        int size = Math.Min(body.Count, (body.Count + EndNodeCount) / NodesPerFiringNode + 1);
        int first = GameRandom.Range(0, body.Count - size + 1);
        StopSectionFire();
        FiringNodes.AddRange(body.GetRange(first, size));
        FiringNodes.ForEach(static node => node.ShowFiringMark(true));
    }

    public void StopSectionFire()
    {
        FiringNodes.ForEach(static node => node.ShowFiringMark(false));
        FiringNodes.Clear();
    }
}
