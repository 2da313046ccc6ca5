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

/// <summary>
/// A part of the snake's body. Away from the body, it aims at the ship, and a line shows where it will fire.
/// </summary>
public class SnakeNode : Component
{
    /// <summary>Half of the distance to its neighbours, before the snake's scale is applied.</summary>
    public float HalfLength = 0.23f;
    public BaseShot? Shot;
    public GameObject? WarningLine;
    public float TurnRate = 5;

    /// <summary>Visible while the node is part of the firing section.</summary>
    public GameObject? FiringMark;

    internal Vector2 NextPosition;
    internal float NextRotation;
    bool isTrackingShip;
    BossPart? part;
    Tween? flashTween;

    public bool IsDead => (part ??= Get<BossPart>()) is { IsDead: true };

    public void FlyTo(Vector2 to, float seconds)
    {
        Vector2 from = NextPosition;
        // Set at once, because objects attached to the node are placed before the snake moves its nodes.
        Transform.Rotation = NextRotation = Angles.FromDirection(to - from) + 90;
        Tween
            .Value(0, 1, seconds, progress => NextPosition = Vector2.Lerp(from, to, progress), this)
            .Ease(Ease.InOutQuad);
    }

    /// <summary>
    /// Starts or stops turning towards the ship. The line that shows where the node will fire stays visible until it
    /// does.
    /// </summary>
    public void SetAiming(bool isOn)
    {
        isTrackingShip = isOn && !IsDead;
        if (isOn)
            WarningLine?.SetActive(!IsDead);
    }

    /// <summary>Turns the node's front towards a direction, by a fraction of the remaining angle per second.</summary>
    internal void TurnTowards(Vector2 direction, float rate) =>
        NextRotation +=
            Angles.GetShortestTurn(NextRotation, Angles.FromDirection(direction) + 90) * Math.Min(1, rate * Time.Delta);

    /// <summary>Moves only the sprite. The collider stays where it is.</summary>
    public void Sway(float offsetX)
    {
        if (GetInChildren<SpriteRenderer>() is { } renderer)
            renderer.Transform.LocalPosition = renderer.Transform.LocalPosition with { X = offsetX };
    }

    public void ShowFiringMark(bool isOn) => FiringMark?.SetActive(isOn && !IsDead);

    /// <summary>Flashes the node when it returns to the body or joins it.</summary>
    public void Flash()
    {
        const float Strength = 0.8f;
        const float Seconds = 1;
        if (IsDead || GetInChildren<SpriteRenderer>() is not { } renderer)
            return;
        flashTween?.Stop();
        flashTween = Tween.Value(Strength, 0, Seconds, ShowFlash, this).Ease(Ease.InQuad);

        void ShowFlash(float strength)
        {
            renderer.Effects.Flash = strength;
            renderer.Effects.FlashColor = Color.White;
        }
    }

    protected override void OnDisable() => flashTween?.Stop(complete: true);

    public void Fire()
    {
        WarningLine?.SetActive(false);
        if (!IsDead)
            Shot?.FireShot();
    }

    protected override void Update()
    {
        if (IsDead)
        {
            WarningLine?.SetActive(false);
            FiringMark?.SetActive(false);
        }
        if (isTrackingShip && TheShip.Transform is { } ship)
            TurnTowards(ship.Position - NextPosition, TurnRate);
    }
}
