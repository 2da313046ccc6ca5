namespace Vantorix.Game;

/// <summary>
/// Turns a wave's plan into the records that its spawner reads. The same plan and seed give the same wave.
/// </summary>
public static class WaveBuilder
{
    /// <summary>Percentage of the enemies in an elemental wave that have its element.</summary>
    const float ElementPercent = 40;

    /// <summary>An enemy whose slot is further to the side than this only flies through the field.</summary>
    const float MaxSlotX = 4;

    /// <summary>The same for slots above and below the field.</summary>
    const float MaxSlotY = 7;

    const float MaxRockX = 3.2f;
    const int RocksPerPowerUp = 4;

    /// <summary>Speed factor of a rock, by size.</summary>
    static readonly float[] RockSpeedFactors = [1, 0.9f, 0.75f];

    const int MaxBombers = 2;

    /// <summary>Number of enemies that start to fire late, relative to those that fire from the start.</summary>
    const float LateShooterRatio = 4;

    /// <summary>Shortens the pauses between the shots of those that start late.</summary>
    const float LateShooterIntervalFactor = 0.6f;

    /// <param name="strength">Health of an ordinary enemy.</param>
    /// <param name="powerUpCount">
    /// Number of enemies or rocks that carry a power-up, unless the plan chooses them itself.
    /// </param>
    /// <param name="lateFireDelay">
    /// Seconds after which more enemies start to fire. A quick player faces fewer of them. By default, there are none.
    /// </param>
    public static WaveData Build(
        WavePlan plan,
        float strength,
        int powerUpCount,
        int seed,
        float lateFireDelay = float.MaxValue
    )
    {
        Random random = new(seed);
        WaveData wave = new()
        {
            NextFormationThreshold = plan.NextFormationThreshold,
            NextFormationDelay = plan.NextFormationDelay,
            SpecialEnemy = plan.SpecialEnemy,
            SpecialEnemyStrength = strength * plan.SpecialEnemyToughness,
            ReinforcementThreshold = plan.ReinforcementThreshold,
            Sky = plan.Sky,
        };
        if (plan.Formations.Length == 0)
            AddRocks(
                wave,
                plan,
                strength,
                plan.PowerUpCarriers ?? ChooseRockCarriers(plan.RockCount, powerUpCount),
                random
            );
        for (int i = 0; i < plan.Formations.Length; i++)
        {
            if (LevelLibrary.Formations.TryGetValue(plan.Formations[i], out Formation? formation))
                AddEnemies(wave, plan, i, formation, strength, lateFireDelay, random);
            else
                Log.Error($"There is no formation \"{plan.Formations[i]}\"");
        }
        if (wave.Enemies.Count == 0)
            return wave;
        foreach (int carrier in plan.PowerUpCarriers ?? ChooseEnemyCarriers(powerUpCount))
            MakePowerUpCarrier(wave, carrier % wave.Enemies.Count, strength);
        return wave;
    }

    /// <summary>
    /// Returns the indexes of the enemies that carry a power-up. They come early in the wave, and are never neighbours.
    /// </summary>
    static int[] ChooseEnemyCarriers(int powerUpCount) =>
        [.. Enumerable.Range(0, powerUpCount).Select(static i => 2 + i * 3)];

    /// <summary>Returns the indexes of the rocks that carry a power-up: one of every four, up to a maximum.</summary>
    static int[] ChooseRockCarriers(int rockCount, int powerUpCount)
    {
        int count = Math.Min(powerUpCount + 1, rockCount / RocksPerPowerUp);
        return [.. Enumerable.Range(1, count).Select(static number => number * RocksPerPowerUp - 2)];
    }

    /// <summary>
    /// Makes an enemy drop power. An enemy that only flies through the field gets no more than ordinary health, because
    /// a tougher one would often escape.
    /// </summary>
    static void MakePowerUpCarrier(WaveData wave, int index, float strength)
    {
        EnemyData carrier = wave.Enemies[index];
        carrier.CarriedDrop = EnemyDrop.PowerUp;
        if (wave.Flights[index].ShouldFlyThrough)
            carrier.Health = Math.Min(carrier.Health, Math.Max(1, (int)MathF.Round(strength)));
    }

    static void AddEnemies(
        WaveData wave,
        WavePlan plan,
        int formationIndex,
        Formation formation,
        float strength,
        float lateFireDelay,
        Random random
    )
    {
        int[] kinds = plan.GetKinds(formationIndex);
        float health = strength * plan.GetToughness(formationIndex);
        int firstIndex = wave.Enemies.Count;
        foreach (FormationGroup group in formation.Groups)
        {
            for (int i = 0; i < group.Slots.Length; i++)
            {
                int index = wave.Enemies.Count - firstIndex;
                EnemyData enemy = CreateEnemy(plan, kinds[index % kinds.Length], health, lateFireDelay, random);
                Place place = new(formationIndex, formation.Count, index, group, i);
                FlightData flight = CreateFlight(plan, place, random);
                if (plan.VolleyInterval > 0)
                    JoinVolley(enemy, flight, plan.VolleyInterval, index);
                // All enemies that lunge are jellyfish, so that the player can recognise them.
                if (flight.ShouldLunge)
                    enemy.Kind = Enemy.Jellyfish;
                wave.Enemies.Add(enemy);
                wave.Flights.Add(flight);
            }
        }
        List<EnemyData> added = wave.Enemies[firstIndex..];
        foreach (EnemyData bomber in added.Where(static enemy => enemy.IsBomber).Skip(MaxBombers))
            bomber.IsBomber = false;
        // At least one enemy always fires.
        if (plan.ShooterPercent > 0 && !added.Exists(static enemy => enemy.IsShooter))
            added[random.Next(added.Count)].IsShooter = true;
        if (formationIndex == 0)
            AddEarlyShooters(added, plan);
    }

    /// <summary>
    /// Lets a few enemies fire as soon as they are in place. They are spread over the formation and take turns, so that
    /// there are always bullets in the air.
    /// </summary>
    static void AddEarlyShooters(List<EnemyData> enemies, WavePlan plan)
    {
        const float SpeedFactor = 0.7f;
        const float FirstDelay = 0.2f;
        int count = Math.Min(plan.EarlyShooterCount, enemies.Count);
        for (int i = 0; i < count; i++)
        {
            int middle = (2 * i + 1) * enemies.Count / (2 * count);
            EnemyData shooter = enemies[middle];
            shooter.IsShooter = true;
            shooter.IsBomber = false;
            shooter.BulletSpeed = plan.BulletAndRockSpeed * SpeedFactor;
            shooter.FireInterval = plan.FireInterval;
            shooter.FireStartDelay = FirstDelay + i * plan.FireInterval / count;
        }
    }

    static EnemyData CreateEnemy(WavePlan plan, int kind, float health, float lateFireDelay, Random random)
    {
        bool Roll(float percent) => random.NextDouble() * 100 < percent;
        bool fires = Roll(plan.ShooterPercent);
        bool firesLate = !fires && lateFireDelay < float.MaxValue && Roll(LateShooterRatio * plan.ShooterPercent);
        ElementType element =
            plan.Element != ElementType.None && Roll(ElementPercent) ? plan.Element : ElementType.None;
        float interval = plan.FireInterval * (firesLate ? LateShooterIntervalFactor : 1);
        return new EnemyData
        {
            Health = Math.Max(1, (int)MathF.Round(health)),
            ScoreForKill = 10 + (int)(plan.Toughness * 10),
            CanDropPickup = true,
            DropChancePercent = (int)plan.DropPercent,
            Kind = kind,
            IsShooter = fires || firesLate,
            IsBomber = Roll(plan.BomberPercent),
            ShouldFireRepeatedly = true,
            FireInterval = interval * (0.85f + 0.3f * random.NextSingle()),
            FireStartDelay = (firesLate ? lateFireDelay : 0.8f) + 2.5f * random.NextSingle(),
            BulletSpeed = plan.BulletAndRockSpeed,
            HasShieldCycle = Roll(plan.ShieldPercent),
            ShieldPhaseSeconds = 2 + 3 * random.NextSingle(),
            HasBigAttack = plan.BigEnemyPercent > 0 && Roll(plan.BigEnemyPercent),
            IsFrostEnemy = plan.FrostEnemyPercent > 0 && Roll(plan.FrostEnemyPercent),
            TrailElement = element,
            DeathBlastElement = element,
        };
    }

    /// <summary>
    /// Makes an enemy fire at the same time as all others: the later it arrives, the shorter its first delay.
    /// </summary>
    static void JoinVolley(EnemyData enemy, FlightData flight, float interval, int index)
    {
        // At most one enemy spawns per frame.
        const float SpawnSeconds = 1 / 60f;
        enemy.IsShooter = true;
        enemy.IsBomber = false;
        enemy.FireInterval = interval;
        enemy.FireStartDelay = Math.Max(0, interval - flight.SpawnDelay - index * SpawnSeconds);
    }

    /// <summary>The place of an enemy in its formation.</summary>
    /// <param name="FormationIndex">Index of the formation in the wave.</param>
    /// <param name="EnemyCount">Number of enemies in the formation.</param>
    /// <param name="Index">Index of the enemy among these.</param>
    /// <param name="Group">The part of the formation that flies in on the same path.</param>
    /// <param name="IndexInGroup">Index of the enemy in that part.</param>
    readonly record struct Place(int FormationIndex, int EnemyCount, int Index, FormationGroup Group, int IndexInGroup)
    {
        public bool IsInFirstFormation => FormationIndex == 0;
        public Vector2 Slot => Group.Slots[IndexInGroup];
    }

    static FlightData CreateFlight(WavePlan plan, Place place, Random random)
    {
        FormationGroup group = place.Group;
        EntryPath path = LevelLibrary.Paths[group.Path];
        Vector2 slot = place.Slot;
        EnemyAppearance appearance = plan.GetAppearance(place.FormationIndex);
        bool isShielded = appearance == EnemyAppearance.FliesInShielded;
        bool leaves = !path.IsLoop && (MathF.Abs(slot.X) > MaxSlotX || MathF.Abs(slot.Y) > MaxSlotY);
        bool staysInSlot = !path.IsLoop && !leaves;
        FlightData flight = new()
        {
            FormationIndex = place.FormationIndex,
            EntryPoints = path.GetPoints(slot, group.IsMirrored),
            IsCurve = path.IsCurve,
            IsLoop = path.IsLoop,
            EntrySeconds = path.Seconds,
            SpawnDelay = group.Delay + place.IndexInGroup * group.Gap,
            JumpSeconds = 1.7f,
            Appearance = staysInSlot && !isShielded ? appearance : EnemyAppearance.FliesIn,
            IsShieldedOnEntry = isShielded,
            ShouldFlyThrough = leaves,
        };
        if (staysInSlot)
            ChooseSlotMove(flight, plan, place, random);
        return flight;
    }

    /// <summary>Decides what an enemy does in its slot.</summary>
    static void ChooseSlotMove(FlightData flight, WavePlan plan, Place place, Random random)
    {
        const float FirstJumpDelay = 20;
        const float JumpGap = 3;
        bool isDiver = plan.Move == SlotMove.None && random.NextDouble() * 100 < plan.DiverPercent;
        if (isDiver)
        {
            flight.ShouldJumpAtShip = true;
            flight.SecondsBetweenJumps = 5 + 7 * random.NextSingle();
            return;
        }
        SetSlotMove(flight, plan.Move, place);
        // Enemies that have nothing else to do fly at the ship after a while, one after another.
        if (!IsBusy(flight, plan.Move))
            flight.SecondsBeforeRestlessJumps = FirstJumpDelay + place.Index * JumpGap;
    }

    static bool IsBusy(FlightData flight, SlotMove move) =>
        move is SlotMove.SwapPlaces or SlotMove.FlyPast or SlotMove.JumpEarly
        || flight.ShouldLunge
        || flight.ShouldHuntShip
        || flight.ShouldJumpWhenHit
        || flight.IsTeleporter
        || flight.IsInRing;

    static void SetSlotMove(FlightData flight, SlotMove move, Place place)
    {
        // Seconds between the moves of two enemies that move in turn.
        const float TurnSeconds = 2;
        int index = place.Index;
        Vector2 slot = flight.EntryPoints[^1];
        switch (move)
        {
            case SlotMove.SwapPlaces:
                // An enemy that swaps places needs a neighbour that does not.
                flight.ShouldSwapWithNeighbour = index % 2 == 0;
                flight.SecondsBetweenSwaps = 2;
                break;
            case SlotMove.FlyPast:
                flight.ShouldFlyPast = true;
                flight.ShouldRepeatFlyPast = true;
                flight.SecondsBeforeFlyPast = 3 + index * TurnSeconds;
                flight.SecondsBetweenFlyPasts = 3 + place.EnemyCount * TurnSeconds;
                break;
            case SlotMove.Lunge when IsOneOfFew(place):
                flight.ShouldLunge = true;
                flight.SecondsBeforeLunging = 1 + index * 0.6f;
                flight.LungeSeconds = 1.8f;
                flight.SecondsBetweenLunges = 1.6f;
                break;
            case SlotMove.Hunt when IsOneOfFew(place):
                flight.ShouldHuntShip = true;
                flight.HuntSeconds = 2.8f;
                break;
            case SlotMove.WakeWhenHit:
                // Every third enemy sleeps until it is hit.
                flight.ShouldJumpWhenHit = index % 3 == 0;
                break;
            case SlotMove.Tour when IsOneOfFew(place):
                const float TourHeight = 1.6f;
                flight.IsTeleporter = true;
                flight.EntryPoints =
                [
                    slot,
                    new Vector2(-slot.X, slot.Y),
                    new Vector2(-slot.X, slot.Y - TourHeight),
                    new Vector2(slot.X, slot.Y - TourHeight),
                ];
                flight.TeleporterMoveSeconds = 1.4f;
                break;
            case SlotMove.Ring:
                int slotCount = place.EnemyCount;
                flight.IsInRing = place.IsInFirstFormation;
                flight.OwnRingSlot = index;
                flight.RingStepSeconds = 1.5f;
                flight.RingSlotCount = slotCount;
                flight.RingSlots = [.. Enumerable.Range(index + 1, slotCount).Select(next => next % slotCount)];
                break;
            case SlotMove.Mirror:
                Vector2 mirroredSlot = new(-slot.X, slot.Y);
                flight.HasSecondPath = true;
                flight.SecondsBeforeSecondPath = 5;
                flight.SecondsToSecondPath = 0.9f;
                flight.SecondPathSeconds = 0.9f;
                flight.SecondPathPoints = [Vector2.Lerp(slot, mirroredSlot, 0.5f) - new Vector2(0, 1.3f), mirroredSlot];
                break;
            case SlotMove.JumpEarly:
                flight.SecondsBeforeRestlessJumps = 3 + index * TurnSeconds;
                break;
        }
    }

    /// <summary>
    /// Returns whether the enemy makes a move that only a few make: every third one of the first formation does, up to
    /// a maximum.
    /// </summary>
    static bool IsOneOfFew(Place place)
    {
        const int EnemiesPerMover = 3;
        const int MaxMovers = 3;
        return place.IsInFirstFormation
            && place.Index % EnemiesPerMover == 0
            && place.Index < EnemiesPerMover * MaxMovers;
    }

    /// <summary>Adds the rocks, with an extra small one after each. The small ones overtake the large ones.</summary>
    /// <param name="powerUpCarriers">Indexes of the rocks that carry a power-up. The extra ones do not count.</param>
    static void AddRocks(WaveData wave, WavePlan plan, float strength, int[] powerUpCarriers, Random random)
    {
        // Steps of this size, taken modulo 1, keep consecutive rocks far apart and spread all of them evenly.
        const float GoldenRatio = 0.618034f;
        // Ten rocks of the plan, and as many extra ones.
        const int RocksPerInterval = 20;
        int[] sizes = plan.GetKinds(0);
        float start = random.NextSingle();
        for (int i = 0; i < 2 * plan.RockCount; i++)
        {
            bool isExtra = i % 2 == 1;
            int size = isExtra ? 0 : sizes[i / 2 % sizes.Length];
            float healthFactor = isExtra ? 0.5f : 1 + size;
            float shareOfWidth = (start + i * GoldenRatio) % 1;
            wave.Rocks.Add(
                new RockData
                {
                    X = MaxRockX * (2 * shareOfWidth - 1),
                    SpawnDelay = i * plan.FireInterval / RocksPerInterval,
                    Size = size + 1,
                    Health = Math.Max(1, (int)(strength * plan.Toughness * healthFactor)),
                    CanDropPickup = !isExtra,
                    DropChancePercent = isExtra ? 0 : (int)plan.DropPercent + 3 * size,
                    ScoreForKill = 10 * (size + 1),
                    Speed = plan.BulletAndRockSpeed * RockSpeedFactors[size],
                }
            );
        }
        foreach (int carrier in powerUpCarriers)
            wave.Rocks[2 * carrier % wave.Rocks.Count].HasPowerUp = true;
    }
}
