using System.Collections;

namespace Vantorix.Game;

// Replaces lost nodes of the snake with new ones during its first phase.
public partial class Snake
{
    /// <summary>The head and the tail, which do not count as nodes of the body.</summary>
    const int EndNodeCount = 2;

    public string NewNodeTemplate = "Bosses/Common/SnakeLink";
    public int MaxNodeCount = 8;
    public int[] NewNodeCountRange = [1, 3];
    public float[] NewNodeIntervalRange = [15, 20];
    public string NewNodeWarningSound = "warning";

    /// <summary>Health of a new node, as a fraction of the boss's.</summary>
    public float NewNodeHealthShare = 0.02f;

    /// <summary>New nodes, both those on their way and those that have joined.</summary>
    public readonly List<NewSnakeNode> NewNodes = [];

    IEnumerator ReplaceLostNodes()
    {
        while (true)
        {
            yield return Wait.Seconds(NewNodeIntervalRange.GetRandomFloatWithin());
            // Behind the game-over screen no nodes are called, and no warning is heard.
            if (BattleManager.State == BattleState.ShipLost)
                continue;
            int maxBodyNodes = MaxNodeCount - EndNodeCount;
            int nodesOnTheirWay = NewNodes.Count(newNode => !Nodes.Contains(newNode.Node));
            int missingNodes = maxBodyNodes - BodyNodes.Count - nodesOnTheirWay;
            int count = Math.Min(missingNodes, NewNodeCountRange.GetRandomIntWithin());
            if (count <= 0 || !IsInFirstPhase)
                continue;
            SoundManager.Instance.PlayEffect(NewNodeWarningSound);
            // The first phase may end before all of them are sent.
            for (int i = 0; i < count && IsInFirstPhase; i++)
            {
                SendNewNode();
                yield return Wait.Seconds(0.2f);
            }
        }
    }

    bool IsInFirstPhase => GetInParent<BossController>() is { PhaseIndex: 0, IsPlayingDeathAnimation: false };

    public void SendNewNode()
    {
        float x = GameRandom.Range(-0.8f, 0.8f) * Battlefield.HalfWidth;
        float y = GameRandom.Range(0f, 0.6f) * Battlefield.HalfHeight;
        Vector2 outside = new(x, Battlefield.HalfHeight + 2);
        NewSnakeNode newNode = Pools.Spawn<NewSnakeNode>(NewNodeTemplate, outside, 0);
        Enemy enemy = newNode.Enemy;
        enemy.SetFullHealth(
            GetInParent<BossController>()?.CalculateHelperHealth(NewNodeHealthShare) ?? enemy.MaxHealth
        );
        if (BodyNodes.FirstOrDefault()?.GetInChildren<SpriteRenderer>() is { } bodyRenderer)
            newNode.NodeSprite.Sprite = bodyRenderer.Sprite;
        NewNodes.Add(newNode);
        newNode.SendTo(this, new Vector2(x, y));
    }

    internal void InsertBeforeTail(SnakeNode node)
    {
        node.NextPosition = node.Transform.Position;
        node.NextRotation = node.Transform.Rotation;
        Nodes.Insert(Nodes.Count - 1, node);
    }

    internal void RemoveNewNode(NewSnakeNode newNode)
    {
        NewNodes.Remove(newNode);
        Nodes.Remove(newNode.Node);
        ScatteredNodes.Remove(newNode.Node);
    }

    void KillNewNodes()
    {
        foreach (NewSnakeNode newNode in NewNodes.ToArray())
        {
            if (newNode.Exists() && newNode.GameObject.IsActive)
                newNode.Enemy.Kill();
        }
        NewNodes.Clear();
    }
}
