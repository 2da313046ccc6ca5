using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A body of nodes that follows its head and closes up when one is destroyed. For one attack, the nodes leave the body,
/// spread over the field and fire from there; then they return.
/// </summary>
[Priority(10)]
public partial class MGSnake : Component
{
    /// <summary>Distance between head and tail when no links are left between them.</summary>
    const float HeadToTailGap = 1.15f;

    /// <summary>
    /// Width and duration of a wave that runs down the body, shifted by a quarter from link to link. Without it, the
    /// body would hang down like a stick while the head stands still.
    /// </summary>
    const float SwayWidth = 0.1f;
    const float SwaySeconds = 1.6f;
    float swayPhase;

    /// <summary>All nodes, from the head to the tail.</summary>
    public List<MGSnakeNode> nodes = [];

    /// <summary>In units per second. A node that is far behind moves three times as fast.</summary>
    public float nodeMoveSpeed = 7;
    public float nodeRotaSpeed = 9;

    /// <summary>
    /// Formations for the attack in which the nodes spread out. The children of each object are the places.
    /// </summary>
    public Transform[] splitMatrix = [];
    public int matrixLoopCount = 3;
    public float baseMatrixMoveDur = 1;
    public float aimTime = 1.1f;
    public float holdTime = 0.35f;
    public bool isSplit;
    public List<MGSnakeNode> splitNodes = [];

    /// <summary>The living nodes between head and tail.</summary>
    List<MGSnakeNode> BodyNodes => [.. nodes.Skip(1).SkipLast(1).Where(static node => !node.IsDead)];

    float DurationFactor => 1 / (GetInParent<MGBossController>()?.anim?.Speed ?? 1);

    protected override void OnEnable()
    {
        nodes.ForEach(static node => node.place = node.Transform.Position);
        StartRoutine(CallInLoop());
    }

    protected override void OnDisable()
    {
        isSplit = false;
        splitNodes.Clear();
        StopSkill_1();
        KillFreshNodes();
    }

    protected override void LateUpdate()
    {
        if (freshNodes.Count > 0 && !IsInFirstPhase)
            KillFreshNodes();
        swayPhase += Time.Delta / (SwaySeconds * DurationFactor);
        int linkIndex = 0;
        MGSnakeNode ahead = nodes[0];
        ahead.place = ahead.Transform.Position;
        for (int i = 1; i < nodes.Count; i++)
        {
            MGSnakeNode node = nodes[i];
            if (node.IsDead)
                continue;
            if (!splitNodes.Contains(node))
            {
                Follow(node, ahead);
                ahead = node;
                node.Sway(SwayWidth * MathF.Sin(MathF.Tau * (swayPhase - linkIndex / 4f)));
                linkIndex++;
            }
            node.Transform.Position = node.place;
            node.Transform.Rotation = node.turn;
        }
    }

    void Follow(MGSnakeNode node, MGSnakeNode ahead)
    {
        Vector2 toNodeAhead = ahead.place - node.place;
        // With no links left between them, the head would cover the tail, which is the only part that can still be hit.
        bool isBareTail = ahead == nodes[0] && node == nodes[^1];
        float distance = toNodeAhead.Length();
        float gap = (isBareTail ? HeadToTailGap : node.size + ahead.size) * MathF.Abs(Transform.WorldScale.Y);
        if (distance < 1e-4f)
            return;
        float maxStep = nodeMoveSpeed * Time.Delta * (distance > 3 * gap ? 3 : 1);
        float step = Math.Clamp(distance - gap, isBareTail ? -maxStep : 0, maxStep);
        node.place += toNodeAhead / distance * step;
        node.turn += Angles.Delta(node.turn, Angles.Of(toNodeAhead) + 90) * Math.Min(1, nodeRotaSpeed * Time.Delta);
    }

    public void UseSkill_Matrix()
    {
        if (isSplit)
            return;
        StopSkill_1();
        StartRoutine(Split());
    }

    IEnumerator Split()
    {
        isSplit = true;
        for (int i = 0; i < matrixLoopCount; i++)
        {
            List<Transform> places = [.. Rng.Pick(splitMatrix).Children];
            Rng.Shuffle(places);
            splitNodes = [.. BodyNodes.Take(places.Count)];
            float flightSeconds = baseMatrixMoveDur * DurationFactor;
            for (int n = 0; n < splitNodes.Count; n++)
                splitNodes[n].FlyTo(places[n].Position, flightSeconds);
            yield return Wait.Seconds(flightSeconds);
            splitNodes.ForEach(static node => node.Aim(true));
            yield return Wait.Seconds(aimTime * DurationFactor);
            splitNodes.ForEach(static node => node.Aim(false));
            yield return Wait.Seconds(holdTime * DurationFactor);
            splitNodes.ForEach(static node => node.Fire());
        }
        yield return Wait.Seconds(0.4f);
        splitNodes.ForEach(static node => node.Flash());
        splitNodes.Clear();
        isSplit = false;
    }
}

/// <summary>A link of the snake. Away from the body it aims at the ship, and a line shows where it will fire.</summary>
public class MGSnakeNode : Component
{
    /// <summary>Half of the distance to its neighbours, before the snake's scale is applied.</summary>
    public float size = 0.23f;
    public SkarvelBaseShot? shot;
    public GameObject? matrixShotWarn;
    public float trackSpeed = 5;

    /// <summary>Visible while the node is part of the firing section.</summary>
    public GameObject? firingMark;

    internal Vector2 place;
    internal float turn;
    bool isTrackingPlayer;
    MGBaseModule? part;
    Tween? flash;

    public bool IsDead => (part ??= Get<MGBaseModule>()) is { isDead: true };

    public void FlyTo(Vector2 to, float seconds)
    {
        Vector2 from = place;
        // Set at once, because objects attached to the node are placed before the snake moves its nodes.
        Transform.Rotation = turn = Angles.Of(to - from) + 90;
        Tween.Value(0, 1, seconds, progress => place = Vector2.Lerp(from, to, progress), this).Ease(Ease.InOutQuad);
    }

    public void Aim(bool isOn)
    {
        isTrackingPlayer = isOn && !IsDead;
        if (isOn)
            matrixShotWarn?.SetActive(!IsDead);
    }

    /// <summary>Moves only the sprite. The collider stays where it is.</summary>
    public void Sway(float offsetX)
    {
        if (GetInChildren<SpriteRenderer>() is { } renderer)
            renderer.Transform.LocalPosition = renderer.Transform.LocalPosition with { X = offsetX };
    }

    public void ShowFiringMark(bool isOn) => firingMark?.SetActive(isOn && !IsDead);

    /// <summary>Flashes the node when it returns to the body or joins it.</summary>
    public void Flash()
    {
        const float Strength = 0.8f;
        const float Seconds = 1;
        if (IsDead || GetInChildren<SpriteRenderer>() is not { } renderer)
            return;
        flash?.Kill();
        flash = Tween.Value(Strength, 0, Seconds, ShowFlash, this).Ease(Ease.InQuad);

        void ShowFlash(float strength)
        {
            renderer.Effects.Flash = strength;
            renderer.Effects.FlashColor = Color.White;
        }
    }

    protected override void OnDisable() => flash?.Kill(complete: true);

    public void Fire()
    {
        matrixShotWarn?.SetActive(false);
        if (!IsDead)
            shot?.Shot();
    }

    protected override void Update()
    {
        if (IsDead)
        {
            matrixShotWarn?.SetActive(false);
            firingMark?.SetActive(false);
        }
        if (isTrackingPlayer && TheShip.Transform is { } ship)
            turn += Angles.Delta(turn, Angles.Of(ship.Position - place) + 90) * Math.Min(1, trackSpeed * Time.Delta);
    }
}
