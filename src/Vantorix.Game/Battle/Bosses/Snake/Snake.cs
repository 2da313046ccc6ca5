using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A body of nodes that follows its head and closes up when one is destroyed. For one attack, the nodes leave the body,
/// scatter over the field and fire from there; then they return.
/// </summary>
[Priority(10)]
public partial class Snake : Component
{
    /// <summary>Distance between head and tail when no nodes are left between them.</summary>
    const float HeadToTailGap = 1.15f;

    /// <summary>
    /// How far each node sways to the sides. Without that, the body would hang down like a stick while the head stands
    /// still.
    /// </summary>
    const float SwayWidth = 0.1f;
    const float SwaySeconds = 1.6f;

    /// <summary>Number of nodes over which the swaying forms a full wave.</summary>
    const float NodesPerWave = 4;

    /// <summary>All nodes, from the head to the tail.</summary>
    public List<SnakeNode> Nodes = [];

    /// <summary>In units per second. A node that is far behind moves three times as fast.</summary>
    public float NodeMoveSpeed = 7;
    public float NodeTurnRate = 9;

    /// <summary>
    /// Formations for the attack in which the nodes scatter. The children of each object are the places.
    /// </summary>
    public Transform[] ScatterFormations = [];
    public int ScatterVolleyCount = 3;
    public float ScatterFlightSeconds = 1;
    public float AimSeconds = 1.1f;
    public float HoldSeconds = 0.35f;
    public bool AreNodesScattered;
    public List<SnakeNode> ScatteredNodes = [];

    float swayPhase;

    /// <summary>The living nodes between head and tail.</summary>
    List<SnakeNode> BodyNodes => [.. Nodes.Skip(1).SkipLast(1).Where(static node => !node.IsDead)];

    float DurationFactor => 1 / (GetInParent<BossController>()?.BodyAnimator?.Speed ?? 1);

    protected override void OnEnable()
    {
        Nodes.ForEach(static node => node.NextPosition = node.Transform.Position);
        StartRoutine(ReplaceLostNodes());
    }

    protected override void OnDisable()
    {
        AreNodesScattered = false;
        ScatteredNodes.Clear();
        StopSectionFire();
        KillNewNodes();
    }

    protected override void LateUpdate()
    {
        if (NewNodes.Count > 0 && !IsInFirstPhase)
            KillNewNodes();
        swayPhase += Time.Delta / (SwaySeconds * DurationFactor);
        int bodyIndex = 0;
        SnakeNode ahead = Nodes[0];
        ahead.NextPosition = ahead.Transform.Position;
        for (int i = 1; i < Nodes.Count; i++)
        {
            SnakeNode node = Nodes[i];
            if (node.IsDead)
                continue;
            if (!ScatteredNodes.Contains(node))
            {
                MoveBehind(node, ahead);
                ahead = node;
                node.Sway(SwayWidth * MathF.Sin(MathF.Tau * (swayPhase - bodyIndex / NodesPerWave)));
                bodyIndex++;
            }
            node.Transform.Position = node.NextPosition;
            node.Transform.Rotation = node.NextRotation;
        }
    }

    void MoveBehind(SnakeNode node, SnakeNode ahead)
    {
        Vector2 toNodeAhead = ahead.NextPosition - node.NextPosition;
        float distance = toNodeAhead.Length();
        if (distance < 1e-4f)
            return;
        // With no nodes left between them, the head would cover the tail, which is the only part that can still be hit.
        // The tail then even moves back to keep its distance.
        bool isBareTail = ahead == Nodes[0] && node == Nodes[^1];
        float unscaledGap = isBareTail ? HeadToTailGap : node.HalfLength + ahead.HalfLength;
        float gap = unscaledGap * MathF.Abs(Transform.WorldScale.Y);
        bool isFarBehind = distance > 3 * gap;
        float maxStep = NodeMoveSpeed * Time.Delta * (isFarBehind ? 3 : 1);
        float minStep = isBareTail ? -maxStep : 0;
        float step = Math.Clamp(distance - gap, minStep, maxStep);
        node.NextPosition += toNodeAhead / distance * step;
        node.TurnTowards(toNodeAhead, NodeTurnRate);
    }

    public void StartScatterFire()
    {
        if (AreNodesScattered)
            return;
        StopSectionFire();
        StartRoutine(ScatterAndFire());
    }

    IEnumerator ScatterAndFire()
    {
        AreNodesScattered = true;
        for (int i = 0; i < ScatterVolleyCount; i++)
        {
            List<Transform> places = [.. GameRandom.Pick(ScatterFormations).Children];
            GameRandom.Shuffle(places);
            ScatteredNodes = [.. BodyNodes.Take(places.Count)];
            float flightSeconds = ScatterFlightSeconds * DurationFactor;
            for (int index = 0; index < ScatteredNodes.Count; index++)
                ScatteredNodes[index].FlyTo(places[index].Position, flightSeconds);
            yield return Wait.Seconds(flightSeconds);
            ScatteredNodes.ForEach(static node => node.SetAiming(true));
            yield return Wait.Seconds(AimSeconds * DurationFactor);
            ScatteredNodes.ForEach(static node => node.SetAiming(false));
            yield return Wait.Seconds(HoldSeconds * DurationFactor);
            ScatteredNodes.ForEach(static node => node.Fire());
        }
        yield return Wait.Seconds(0.4f);
        ScatteredNodes.ForEach(static node => node.Flash());
        ScatteredNodes.Clear();
        AreNodesScattered = false;
    }
}
