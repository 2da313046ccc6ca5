namespace Vantorix.Game;

/// <summary>
/// Small ships that accompany the player for a while and fire straight ahead. Each boss beaten in the run adds one.
/// </summary>
sealed class MiniReinforcementSkill : ActiveSkill
{
    const float MOVE_TIME = 0.8f;
    const float FireInterval = 0.4f;
    const int MaxBosses = 3;

    static readonly int[] BASE_SKILL_NUM = [1, 2, 3, 3, 3];

    /// <summary>Positions relative to the ship, the nearest first.</summary>
    static readonly Vector2[] Formation =
    [
        new(1, -1),
        new(-1, -1),
        new(0, -1),
        new(3, -2),
        new(-3, -2),
        new(2, -3),
        new(-2, -3),
    ];

    readonly List<SkillShot> reinforcers = [];
    float passed;
    float nextShot;

    static int BossesBeaten =>
        LevelManager.instanceExists
            ? Math.Min(MaxBosses, LevelManager.Instance.waveIndex / LevelPathSO.WavesPerBoss)
            : 0;

    protected override float amplifyDamage => BASE_SKILL_NUM[Data.Level] * Data.ExistTime / FireInterval;

    protected override void Activate()
    {
        PutAway();
        passed = 0;
        nextShot = MOVE_TIME;
        for (int i = 0; i < BASE_SKILL_NUM[Data.Level] + BossesBeaten; i++)
        {
            SkillShot ship = Place("UniverseX/Shots/Reinforcer", ShipPosition);
            ship.CanLeaveScreen = true;
            reinforcers.Add(ship);
        }
    }

    /// <summary>Moves the small ships out of the player's ship, along with it, and back in.</summary>
    protected override void Update()
    {
        if (reinforcers.Count == 0)
            return;
        passed += Time.Delta;
        float left = Data.ExistTime + 2 * MOVE_TIME - passed;
        float away = Easing.At(Ease.InOutSine, Math.Clamp(Math.Min(passed, left) / MOVE_TIME, 0, 1));
        for (int i = 0; i < reinforcers.Count; i++)
            reinforcers[i].Transform.Position = ShipPosition + Formation[i] * away;
        if (left <= 0)
            PutAway();
        else if (passed >= nextShot && left > MOVE_TIME)
            Fire();
    }

    void Fire()
    {
        nextShot += FireInterval;
        foreach (SkillShot ship in reinforcers)
            Bullet(ship.Transform.Position + new Vector2(0, 0.4f), 0);
    }

    void PutAway()
    {
        reinforcers.ForEach(static ship => ship.End());
        reinforcers.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        PutAway();
    }
}
