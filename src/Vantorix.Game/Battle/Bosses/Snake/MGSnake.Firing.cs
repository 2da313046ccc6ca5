namespace Vantorix.Game;

// Lights up a section of the body, which then fires while the snake keeps moving.
public partial class MGSnake
{
    /// <summary>Number of links in the body for which the firing section grows by one.</summary>
    public int nodesPerFire = 4;
    public readonly List<MGSnakeNode> firingNodes = [];

    public void UseSkill_1()
    {
        List<MGSnakeNode> body = BodyNodes;
        if (isSplit || body.Count == 0)
            return;
        int size = Math.Min(body.Count, (body.Count + 2) / nodesPerFire + 1);
        int first = Rng.Range(0, body.Count - size + 1);
        StopSkill_1();
        firingNodes.AddRange(body.GetRange(first, size));
        firingNodes.ForEach(static node => node.ShowFiringMark(true));
    }

    public void StopSkill_1()
    {
        firingNodes.ForEach(static node => node.ShowFiringMark(false));
        firingNodes.Clear();
    }
}
