namespace Vantorix.Game;

/// <summary>
/// A worm that crawls down the field. Near the ship it drains energy and swells. Once it is far enough down, it heals
/// the boss by what it has collected.
/// </summary>
public class MGWorm : Component
{
    public MGSpawnWorms? spawner;
    public Enemy enemy = null!;
    public Enemy? healTarget;
    public SineWaveMove nav = null!;
    public MGWebber webber = null!;
    public Collider col = null!;

    /// <summary>Shown at the ship while the worm drains it.</summary>
    public GameObject psChargeLink = null!;
    public string healTemplate = "Bosses/Common/WormGift";

    /// <summary>
    /// The worm collects this percentage of the target's health in this many seconds near the ship, and can go on
    /// beyond that.
    /// </summary>
    public float maxHealPercent = 5;
    public float chargeTime = 3;
    public float actualHealPercent;
    public float initScale = 0.7f;
    public float fatAddScale = 0.55f;

    /// <summary>Fraction of the lower half of the screen that the worm has to cross before it heals the boss.</summary>
    public float finishShare = 0.7f;
    public float fadeTime = 1;

    /// <summary>Segments of the body, from the head.</summary>
    public List<Transform> nodes = [];
    public string nodeTemplate = "Bosses/Common/WormNode";
    public int nodeCount = 6;
    public float headNextY = 0.03f;
    public float bodyNextY = 0.2f;
    public float maxBendAngle = 45;
    public float nodeMoveSpeed = 7;
    public float nodeRotaSpeed = 7;
    public float pulseTime = 1;

    (Vector2 Position, float Rotation)[] nodePoses = [];
    bool isFinished;

    public float chargeProgress => actualHealPercent / maxHealPercent;

    protected override void Wake()
    {
        while (nodes.Count < nodeCount)
        {
            GameObject node = Templates.Create(nodeTemplate);
            node.Transform.SetParent(Transform);
            foreach (SpriteRenderer part in node.GetAllInChildren<SpriteRenderer>())
                part.Order -= nodes.Count;
            nodes.Add(node.Transform);
        }
        nodePoses = new (Vector2, float)[nodes.Count];
    }

    protected override void OnEnable()
    {
        actualHealPercent = 0;
        isFinished = false;
        col.Enabled = true;
        nav.Enabled = true;
        webber.Enabled = true;
        SetFade(0);
        for (int i = 0; i < nodes.Count; i++)
            nodePoses[i] = (i == 0 ? Transform.Position : PositionBehind(i - 1), Transform.Rotation);
    }

    protected override void OnDisable() => spawner?.worms.Remove(this);

    Vector2 PositionBehind(int node) =>
        nodePoses[node].Position
        + Angles.Direction(nodePoses[node].Rotation + 90) * (node == 0 ? headNextY : bodyNextY);

    protected override void LateUpdate()
    {
        Follow();
        bool isDrinking = webber.isLinked && !isFinished;
        psChargeLink.SetActive(isDrinking);
        if (isDrinking)
        {
            actualHealPercent += maxHealPercent / chargeTime * Time.Delta;
            psChargeLink.Transform.Position = TheShip.Transform!.Position;
        }
        if (!isFinished && Transform.Position.Y <= -finishShare * GameManager.screenHalfHeight)
            OnFinishLifeCycle();
    }

    /// <summary>Moves each segment behind the one in front of it, and sends a pulse down the body.</summary>
    void Follow()
    {
        nodePoses[0] = (Transform.Position, nodes[0].Rotation);
        for (int i = 1; i < nodes.Count; i++)
        {
            (Vector2 position, float rotation) = nodePoses[i];
            Vector2 anchor = PositionBehind(i - 1);
            Vector2 offset = position - anchor;
            float rotationAhead = nodePoses[i - 1].Rotation;
            float targetRotation = offset.LengthSquared() < 1e-6f ? rotationAhead : Angles.Of(offset) - 90;
            float bend = Math.Clamp(Angles.Delta(rotationAhead, targetRotation), -maxBendAngle, maxBendAngle);
            targetRotation = rotationAhead + bend;
            rotation += Angles.Delta(rotation, targetRotation) * Math.Min(1, nodeRotaSpeed * Time.Delta);
            position += (anchor - position) * Math.Min(1, nodeMoveSpeed * Time.Delta);
            nodePoses[i] = (position, rotation);
            nodes[i].Position = position;
            nodes[i].Rotation = rotation;
        }
        for (int i = 0; i < nodes.Count; i++)
        {
            double pulse = 1.1 - 0.1 * Math.Cos((Time.Now / pulseTime - (double)i / nodes.Count) * Math.PI);
            float taper = 1 - 0.4f * i / nodes.Count;
            nodes[i].LocalScale = new Vector2((float)pulse * taper * (initScale + chargeProgress * fatAddScale));
        }
    }

    public void OnFinishLifeCycle()
    {
        isFinished = true;
        col.Enabled = false;
        webber.Enabled = false;
        if (actualHealPercent > 0 && healTarget is { hp: > 0 } target && target.IsAlive())
        {
            // A weak ship does little damage, so the worm must not undo more than that.
            float healFactor = target is MGBaseModule { parentBossController.endurance: { } endurance }
                ? Math.Min(1, endurance.DamageDivisor)
                : 1;
            float healing = actualHealPercent * target.maxHp * 0.01f * healFactor;
            Transform light = Pools.Spawn(healTemplate, Transform.Position).Transform;
            light
                .TweenPosition(target.Transform.Position, 0.7f)
                .Ease(Ease.InQuad)
                .OnComplete(() =>
                {
                    if (target.IsAlive())
                        target.GradAddHealth((target as MGBaseModule)?.AcceptRepair(healing) ?? healing);
                });
        }
        Tween.Value(0, 1, fadeTime, SetFade, this).OnComplete(() => PoolUtils.Despawn(Transform));
    }

    void SetFade(float progress)
    {
        foreach (
            SpriteRenderer part in nodes.SelectMany(static node => node.GameObject.GetAllInChildren<SpriteRenderer>())
        )
            part.Effects.Dissolve = progress;
    }
}
