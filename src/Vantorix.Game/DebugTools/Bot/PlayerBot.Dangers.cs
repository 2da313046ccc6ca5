namespace Vantorix.Game;

// Finds what can hurt the ship nearby, and where it is moving.
public sealed partial class PlayerBot
{
    /// <summary>Something that can hit the ship.</summary>
    /// <param name="RelativePosition">The position as seen from the ship.</param>
    /// <param name="BeamDirection">
    /// Only set for beams. They are so long that moving along them does not change the distance.
    /// </param>
    readonly record struct Danger(
        Vector2 RelativePosition,
        Vector2 Velocity,
        float Radius,
        Vector2 BeamDirection = default
    )
    {
        public bool IsBeam => BeamDirection != default;

        /// <summary>Returns the part of a movement that changes the distance to the danger.</summary>
        public Vector2 ProjectAcross(Vector2 movement) =>
            movement - BeamDirection * Vector2.Dot(movement, BeamDirection);
    }

    const int MaxDangers = 512;
    const float ViewRadius = 4.5f;
    const float MineRadius = 0.45f;

    /// <summary>Seconds to look ahead per unit of distance.</summary>
    const float LookAheadPerDistance = 0.15f;

    readonly BulletHandle[] nearBullets = new BulletHandle[MaxDangers];
    readonly Collider[] nearShapes = new Collider[MaxDangers];
    readonly Danger[] dangers = new Danger[MaxDangers * 2];
    readonly Dictionary<Collider, (Vector2 Position, int Frame, int Generation)> lastSeenShapes = [];
    int dangerCount;

    /// <summary>
    /// Whether there are beams or other elongated shapes nearby. Except for beams, they are not among the <see
    /// cref="dangers"/>, so <see cref="WouldTouchElongatedShape"/> looks for them.
    /// </summary>
    bool hasElongatedShapes;

    void FindDangers(Vector2 ship)
    {
        dangerCount = 0;
        AddBullets(ship);
        AddShapes(ship);
        AddMinedHoles(ship);
        AddStrikeMarks(ship);
        if (Skill != BotSkill.Perfect)
            LimitPerception(ship);
    }

    void AddBullets(Vector2 ship)
    {
        int bulletCount = PatternField.FindInCircle(ship, ViewRadius, nearBullets);
        for (int i = 0; i < bulletCount; i++)
        {
            BulletHandle bullet = nearBullets[i];
            dangers[dangerCount++] = new Danger(
                bullet.Position - ship,
                Angles.ToDirection(bullet.Heading + 90) * bullet.Speed,
                PatternField.GetBullet(bullet).Radius
            );
        }
    }

    /// <summary>Adds everything with a collider: enemies, their bullets and beams.</summary>
    void AddShapes(Vector2 ship)
    {
        hasElongatedShapes = false;
        int shapeCount = Physics.FindInCircle(ship, ViewRadius, nearShapes, dangerLayerMask);
        for (int i = 0; i < shapeCount; i++)
        {
            Collider shape = nearShapes[i];
            Vector2 size = shape.Bounds.Size;
            bool isRound = Math.Max(size.X, size.Y) < 2 * Math.Min(size.X, size.Y);
            if (AsBeam(shape, ship) is { } beam)
            {
                dangers[dangerCount++] = beam;
                hasElongatedShapes = true;
            }
            else if (isRound)
            {
                dangers[dangerCount++] = new Danger(
                    shape.Bounds.Center - ship,
                    MeasureVelocity(shape),
                    GetRadius(shape, size)
                );
            }
            else
            {
                hasElongatedShapes = true;
            }
        }
    }

    /// <summary>
    /// Adds open holes that contain a mine or an enemy. These only hurt a ship that picks them up, so no collider
    /// reveals them.
    /// </summary>
    void AddMinedHoles(Vector2 ship)
    {
        foreach (WhackHole hole in WhackGame.Instance is { } game ? game.OpenHoles : [])
        {
            if (
                hole is
                { IsOpen: true, Item: { IsTaken: false, Content.Type: WhackItemType.Mine or WhackItemType.Enemy } }
            )
                dangers[dangerCount++] = new Danger(hole.Transform.Position - ship, Vector2.Zero, MineRadius);
        }
    }

    /// <summary>
    /// Adds the marks of upcoming strikes, which a player can see long before there is anything to collide with. If the
    /// ship is inside a mark, the danger is placed beside it, so that the ship leaves by the shortest way. From the
    /// exact centre it moves towards the middle of the field.
    /// </summary>
    void AddStrikeMarks(Vector2 ship)
    {
        const float SafeDistance = FlashGunStrike.BlastRadius + RayRadius + 0.05f;
        foreach (FlashGunStrike strike in GameObject.FindAll<FlashGunStrike>())
        {
            if (strike.TargetMark is not { IsActive: true })
                continue;
            Vector2 position = strike.Transform.Position - ship;
            if (position.Length() < SafeDistance)
            {
                Vector2 direction = NormalizeOrZero(position);
                if (direction == default)
                    direction = new Vector2(ship.X < 0 ? -1 : 1, 0);
                position = SafeDistance * direction;
            }
            dangers[dangerCount++] = new Danger(position, Vector2.Zero, FlashGunStrike.BlastRadius);
        }
    }

    /// <summary>
    /// Returns a long box as a beam, or null for other shapes. Its place is the nearest point of the box, and its speed
    /// is that of the centre.
    /// </summary>
    Danger? AsBeam(Collider shape, Vector2 ship)
    {
        if (shape is not BoxCollider box)
            return null;
        Vector2 half = Vector2.Abs(box.Size * box.Transform.WorldScale) / 2;
        bool isUpright = half.Y > half.X;
        float halfLength = isUpright ? half.Y : half.X;
        float halfWidth = isUpright ? half.X : half.Y;
        Vector2 axis = isUpright ? box.Transform.Up : box.Transform.Right;
        if (halfLength < 2 * halfWidth)
            return null;
        Vector2 center = box.Bounds.Center - ship;
        Vector2 nearest = center + axis * Math.Clamp(-Vector2.Dot(center, axis), -halfLength, halfLength);
        return new Danger(nearest, MeasureVelocity(shape), halfWidth, axis);
    }

    /// <summary>
    /// An armed bomb counts with its blast radius, because a player can see that it is about to explode.
    /// </summary>
    static float GetRadius(Collider shape, Vector2 size) =>
        shape.Get<EnemyBomb>() is { IsArmed: true } ? EnemyBomb.BlastRadius : Math.Max(size.X, size.Y) / 2;

    /// <summary>
    /// Returns the velocity of a shape since the last frame, or zero if it was not seen then. Call this once per frame
    /// for each shape. A pooled object that has been spawned again counts as a new one.
    /// </summary>
    Vector2 MeasureVelocity(Collider shape)
    {
        Vector2 position = shape.Bounds.Center;
        int generation = shape.GameObject.SpawnCount;
        bool isKnown =
            lastSeenShapes.TryGetValue(shape, out (Vector2 Position, int Frame, int Generation) last)
            && last.Frame == Time.Frame - 1
            && last.Generation == generation;
        lastSeenShapes[shape] = (position, Time.Frame, generation);
        return isKnown ? (position - last.Position) / Time.Delta : Vector2.Zero;
    }
}
