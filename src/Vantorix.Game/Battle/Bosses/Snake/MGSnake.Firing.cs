namespace Vantorix.Game;

// A stretch of the body lights up and fires, while the rest winds on.
public partial class MGSnake
{
    /// <summary>One more link fires for so many in the body.</summary>
    public int nodesPerFire = 4;
    public readonly List<MGSnakeNode> firingNodes = [];

    public void UseSkill_1()
    {
        List<MGSnakeNode> body = Body;
        if (isSplit || body.Count == 0)
            return;
        int size = Math.Min(body.Count, (body.Count + 2) / nodesPerFire + 1), first = Rng.Range(0, body.Count - size + 1);
        StopSkill_1();
        firingNodes.AddRange(body.GetRange(first, size));
        firingNodes.ForEach(static node => node.Light(true));
    }

    public void StopSkill_1()
    {
        firingNodes.ForEach(static node => node.Light(false));
        firingNodes.Clear();
    }
}
