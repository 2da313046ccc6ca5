using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A body of nodes that winds after its head and closes up when one dies. At its boss's word they leave it, spread over the field, and
/// strike from there; then they come back.
/// </summary>
[Priority(10)]
public partial class MGSnake : Component
{
    /// <summary>From the head to a tail that follows right behind it.</summary>
    const float BareGap = 1.15f;

    /// <summary>A wave runs down the body, a quarter of it from link to link: where the head stands still the rest would hang like a stick.</summary>
    const float Sway = 0.1f, SwaySeconds = 1.6f;
    float swayed;

    /// <summary>Head first, tail last.</summary>
    public List<MGSnakeNode> nodes = [];

    /// <summary>Units a second; three times as fast from far away.</summary>
    public float nodeMoveSpeed = 7, nodeRotaSpeed = 9;

    /// <summary>Each figure is an object whose children are its places.</summary>
    public Transform[] splitMatrix = [];
    public int matrixLoopCount = 3;
    public float baseMatrixMoveDur = 1, aimTime = 1.1f, holdTime = 0.35f;
    public bool isSplit;
    public List<MGSnakeNode> splitNodes = [];

    /// <summary>What lives between head and tail.</summary>
    List<MGSnakeNode> Body => [.. nodes.Skip(1).SkipLast(1).Where(static node => !node.IsDead)];

    float Pace => 1 / (GetInParent<MGBossController>()?.anim?.Speed ?? 1);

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
        EndFreshNodes();
    }

    protected override void LateUpdate()
    {
        if (freshNodes.Count > 0 && !IsWhole)
            EndFreshNodes();
        swayed += Time.Delta / (SwaySeconds * Pace);
        int link = 0;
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
                node.Sway(Sway * MathF.Sin(MathF.Tau * (swayed - link++ / 4f)));
            }
            (node.Transform.Position, node.Transform.Rotation) = (node.place, node.turn);
        }
    }

    void Follow(MGSnakeNode node, MGSnakeNode ahead)
    {
        Vector2 way = ahead.place - node.place;
        // Once nothing is left between them, the head would hide the tail, which is all that can be hit.
        bool isBareTail = ahead == nodes[0] && node == nodes[^1];
        float length = way.Length(), reach = (isBareTail ? BareGap : node.size + ahead.size) * MathF.Abs(Transform.WorldScale.Y);
        if (length < 1e-4f)
            return;
        float most = nodeMoveSpeed * Time.Delta * (length > 3 * reach ? 3 : 1);
        node.place += way / length * Math.Clamp(length - reach, isBareTail ? -most : 0, most);
        node.turn += Angles.Delta(node.turn, Angles.Of(way) + 90) * Math.Min(1, nodeRotaSpeed * Time.Delta);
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
            splitNodes = [.. Body.Take(places.Count)];
            float time = baseMatrixMoveDur * Pace;
            for (int n = 0; n < splitNodes.Count; n++)
                splitNodes[n].FlyTo(places[n].Position, time);
            yield return Wait.Seconds(time);
            splitNodes.ForEach(static node => node.Aim(true));
            yield return Wait.Seconds(aimTime * Pace);
            splitNodes.ForEach(static node => node.Aim(false));
            yield return Wait.Seconds(holdTime * Pace);
            splitNodes.ForEach(static node => node.Fire());
        }
        yield return Wait.Seconds(0.4f);
        splitNodes.ForEach(static node => node.Flash());
        splitNodes.Clear();
        isSplit = false;
    }
}

/// <summary>A part of the snake. Away from its body it aims at the ship: a line shows where it will strike.</summary>
public class MGSnakeNode : Component
{
    /// <summary>Half the gap to its neighbours, in the size of the snake.</summary>
    public float size = 0.23f;
    public SkarvelBaseShot? shot;
    public GameObject? matrixShotWarn;
    public float trackSpeed = 5;

    /// <summary>Shown while it belongs to the stretch that fires.</summary>
    public GameObject? firing;

    internal Vector2 place;
    internal float turn;
    bool isTrackingPlayer;
    MGBaseModule? part;
    Tween? flash;

    public bool IsDead => (part ??= Get<MGBaseModule>()) is { isDead: true };

    public void FlyTo(Vector2 to, float seconds)
    {
        Vector2 from = place;
        // At once, for whatever hangs on it finds its place before the body does.
        Transform.Rotation = turn = Angles.Of(to - from) + 90;
        Tween.Value(0, 1, seconds, share => place = Vector2.Lerp(from, to, share), this).Ease(Ease.InOutQuad);
    }

    public void Aim(bool isOn)
    {
        isTrackingPlayer = isOn && !IsDead;
        if (isOn)
            matrixShotWarn?.SetActive(!IsDead);
    }

    /// <summary>Only its picture: what is hit stays where it is.</summary>
    public void Sway(float aside)
    {
        if (GetInChildren<SpriteRenderer>() is { } scales)
            scales.Transform.LocalPosition = scales.Transform.LocalPosition with { X = aside };
    }

    public void Light(bool isOn) => firing?.SetActive(isOn && !IsDead);

    /// <summary>It has its place in the body again, or for the first time.</summary>
    public void Flash()
    {
        const float Strength = 0.8f, Seconds = 1;
        if (IsDead || GetInChildren<SpriteRenderer>() is not { } scales)
            return;
        flash?.Kill();
        flash = Tween.Value(Strength, 0, Seconds, strength => (scales.Effects.Flash, scales.Effects.FlashColor) = (strength, Color.White), this).Ease(Ease.InQuad);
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
            firing?.SetActive(false);
        }
        if (isTrackingPlayer && TheShip.Transform is { } ship)
            turn += Angles.Delta(turn, Angles.Of(ship.Position - place) + 90) * Math.Min(1, trackSpeed * Time.Delta);
    }
}
