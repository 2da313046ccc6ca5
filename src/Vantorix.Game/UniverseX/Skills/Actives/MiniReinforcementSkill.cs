namespace Vantorix.Game;

/// <summary>
/// Small ships that accompany the player for a while and fire straight ahead. Each boss beaten in the run adds one.
/// </summary>
sealed class MiniReinforcementSkill : ActiveSkill
{
    const float MoveSeconds = 0.8f;
    const float FireInterval = 0.4f;
    const int MaxBosses = 3;

    static readonly int[] ShipsByLevel = [1, 2, 3, 3, 3];

    /// <summary>
    /// Positions relative to the ship, the nearest first. There must be enough for the highest number of small ships.
    /// </summary>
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

    readonly List<SkillShot> smallShips = [];
    float elapsedSeconds;
    float nextShotTime;

    static int BossesBeaten => Math.Min(MaxBosses, (LevelManager.CurrentOrNextWave - 1) / UniverseXWaves.WavesPerBoss);

    protected override float HitsPerActivation => ShipsByLevel[Data.LevelIndex] * Data.Lifetime / FireInterval;

    protected override void Activate()
    {
        PutAway();
        elapsedSeconds = 0;
        nextShotTime = MoveSeconds;
        for (int i = 0; i < ShipsByLevel[Data.LevelIndex] + BossesBeaten; i++)
        {
            SkillShot ship = PlaceShot("UniverseX/Shots/Reinforcer", ShipPosition);
            ship.CanLeaveScreen = true;
            smallShips.Add(ship);
        }
    }

    /// <summary>Moves the small ships out of the player's ship, along with it, and back in.</summary>
    protected override void Update()
    {
        if (smallShips.Count == 0)
            return;
        elapsedSeconds += Time.Delta;
        float secondsLeft = Data.Lifetime + 2 * MoveSeconds - elapsedSeconds;
        // From 0 inside the player's ship to 1 in formation, and back.
        float progress = Math.Clamp(Math.Min(elapsedSeconds, secondsLeft) / MoveSeconds, 0, 1);
        float distance = Easing.Evaluate(Ease.InOutSine, progress);
        for (int i = 0; i < smallShips.Count; i++)
            smallShips[i].Transform.Position = ShipPosition + Formation[i] * distance;
        bool isReturning = secondsLeft <= MoveSeconds;
        if (secondsLeft <= 0)
            PutAway();
        else if (elapsedSeconds >= nextShotTime && !isReturning)
            Fire();
    }

    void Fire()
    {
        nextShotTime += FireInterval;
        foreach (SkillShot ship in smallShips)
            FireBullet(ship.Transform.Position + new Vector2(0, 0.4f), 0);
    }

    void PutAway()
    {
        smallShips.ForEach(static ship => ship.End());
        smallShips.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        PutAway();
    }
}
