namespace Vantorix.Game;

/// <summary>
/// Daggers that form in pairs beside the ship, fly up, wait above the screen, and all return at once. They hit all
/// enemies on their way, and may poison them.
/// </summary>
sealed class SpaceDaggerSkill : ActiveSkill
{
    const float FormSeconds = 0.5f;
    const float ReturnSeconds = 0.25f;

    /// <summary>Time that a single pair needs until the daggers are recalled.</summary>
    const float FirstPairSeconds = 1.7f;
    const float PairInterval = 0.3f;
    const float WaitY = 7;

    /// <summary>Where the daggers form, relative to their anchor. There are two daggers for each anchor.</summary>
    static readonly Vector2[] FormationOffsets = [new(-0.8f, -1), new(0.8f, -1), new(1.2f, -0.6f), new(-1.2f, -0.6f)];

    static readonly float[] AnchorPaces = [5, 8];

    /// <summary>
    /// Daggers are attached to an anchor until they have formed. The anchors follow the ship with a delay, each at its
    /// own pace.
    /// </summary>
    readonly Transform?[] anchors = new Transform?[2];
    readonly List<SkillShot> daggers = [];
    SkillSteps? steps;

    public override int Id => 4;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        int pairs = SkillLevel + 1;
        for (int i = 0; i < pairs; i++)
        {
            // The pairs form at both anchors in turn.
            int anchor = i % 2;
            steps.AddStep(
                0.01f + i * PairInterval,
                () =>
                {
                    FormDagger(anchor, FormationOffsets[2 * anchor]);
                    FormDagger(anchor, FormationOffsets[2 * anchor + 1]);
                }
            );
        }
        float recallTime = FirstPairSeconds + PairInterval * SkillLevel;
        steps.AddStep(recallTime, Recall).AddStep(recallTime + ReturnSeconds, PutAway);
    }

    protected override void Activate()
    {
        PutAway();
        for (int i = 0; i < anchors.Length; i++)
        {
            Transform anchor = anchors[i] ??= new GameObject("DaggerAnchor").Transform;
            anchor.Position = ShipPosition;
        }
        steps!.Run();
    }

    /// <summary>Moves a new dagger from the ship to its place, from where it flies up.</summary>
    void FormDagger(int anchor, Vector2 place)
    {
        SkillShot dagger = PlaceShot(
            SkillLevel < MaxLevel ? "UniverseX/Shots/Dagger" : "UniverseX/Shots/MasterDagger",
            ShipPosition
        );
        dagger.CanLeaveScreen = true;
        daggers.Add(dagger);
        dagger.Transform.SetParent(anchors[anchor]);
        dagger
            .Transform.TweenLocalPosition(place, FormSeconds)
            .Ease(Ease.InOutSine)
            .OnComplete(() =>
            {
                dagger.Transform.SetParent(null);
                dagger.Fly(Data.Speed * UnitsPerSpeed);
            });
        PlaySound("blade", 0.4f, 1.3f);
    }

    protected override void Update()
    {
        foreach (SkillShot dagger in daggers)
        {
            if (dagger.Speed > 0 && dagger.Transform.Position.Y > WaitY)
                dagger.Fly(0);
        }
    }

    protected override void LateUpdate()
    {
        for (int i = 0; i < anchors.Length && daggers.Count > 0; i++)
            anchors[i]!.Position = Vector2.Lerp(
                anchors[i]!.Position,
                ShipPosition,
                Math.Min(1, AnchorPaces[i] * Time.Delta)
            );
    }

    void Recall()
    {
        foreach (SkillShot dagger in daggers)
        {
            dagger.Fly(0);
            dagger.Transform.SetParent(null);
            dagger.Transform.Rotation = TargetDetection.GetAngle(dagger.Transform.Position, ShipPosition);
            dagger.Transform.TweenPosition(ShipPosition, ReturnSeconds).Ease(Ease.InSine);
        }
    }

    void PutAway()
    {
        daggers.ForEach(static dagger => dagger.End());
        daggers.Clear();
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        RollEffect(target, StatusEffectType.Poison, Data.EffectChancePercent / 100);
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        PutAway();
    }
}
