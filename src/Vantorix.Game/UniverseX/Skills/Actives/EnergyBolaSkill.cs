namespace Vantorix.Game;

/// <summary>
/// Bolas that mark the enemies they touch. Touching a marked enemy causes an explosion. The bolas turn back above the
/// screen and return to the ship.
/// </summary>
sealed class EnergyBolaSkill : ActiveSkill
{
    const float ReturnsAt = 6.8f;
    const float CatchDistance = 0.3f;
    const float MaxFlightSeconds = 4.5f;
    const float SpinPerSecond = 500;

    static readonly int[] Counts = [2, 3, 3, 4, 5];

    readonly List<SkillShot> bolas = [];
    readonly List<(IDamageable Enemy, int Life, double Until)> marked = [];
    SkillSteps? launches;

    protected override void OnLevel()
    {
        launches ??= new SkillSteps();
        launches.Clear();
        launches
            .Repeat(Counts[Data.Level], Data.DamagingInterval, Data.DamagingInterval, Launch)
            .At(MaxFlightSeconds, PutAway);
    }

    protected override void Activate()
    {
        PutAway();
        launches!.Run();
    }

    void Launch()
    {
        SkillShot bola = Place(
            SkillLevel < MAX_LEVEL ? "UniverseX/Shots/Bola" : "UniverseX/Shots/MasterBola",
            ShipPosition
        );
        bola.CanLeaveScreen = true;
        bolas.Add(bola);
        Play("shot-wave", 0.6f);
    }

    protected override void Update()
    {
        for (int i = bolas.Count - 1; i >= 0; i--)
        {
            SkillShot bola = bolas[i];
            Transform at = bola.Transform;
            at.Rotation += SpinPerSecond * Time.Delta;
            if (at.Position.Y > ReturnsAt)
                bola.Kind = 1;
            Vector2 way =
                bola.Kind == 0 ? Vector2.UnitY : Vector2.Normalize(ShipPosition - at.Position + new Vector2(0, 1e-3f));
            at.Position += way * (Data.Speed * Time.Delta);
            if (bola.Kind == 0 || Vector2.Distance(at.Position, ShipPosition) > CatchDistance)
                continue;
            bola.End();
            bolas.RemoveAt(i);
        }
    }

    public override void OnHit(SkillShot shot, IDamageable target)
    {
        target.SpawnHitImpact(IDamageable.HitImpactType.Penetrate, 1);
        marked.RemoveAll(static mark => mark.Until <= Time.Now);
        int known = marked.FindIndex(mark => mark.Enemy == target && mark.Life == target.GameObject.Generation);
        if (known >= 0)
        {
            marked.RemoveAt(known);
            Blast("UniverseX/Blasts/Bola", target.Transform.Position);
            return;
        }
        marked.Add((target, target.GameObject.Generation, Time.Now + Data.ExistTime));
        MGEffectAttacher sign = Pools.Spawn<MGEffectAttacher>(
            "UniverseX/Effects/MarkEffect",
            target.Transform.Position
        );
        sign.target = target.Transform;
        sign.detachDelay = Data.ExistTime;
    }

    void PutAway()
    {
        bolas.ForEach(static bola => bola.End());
        bolas.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        launches?.Stop();
        PutAway();
        marked.Clear();
    }
}
