namespace Vantorix.Game;

// What can hurt the ship nearby, and where it is going.
public sealed partial class MGPlayerAI
{
    /// <summary>Its place is seen from the ship. A beam has a direction, and is as near wherever the ship goes along it.</summary>
    readonly record struct Danger(Vector2 Place, Vector2 Velocity, float Radius, Vector2 Along = default)
    {
        public bool IsBeam => Along != default;

        /// <summary>What of a way leads nearer to it or off it.</summary>
        public Vector2 Across(Vector2 way) => way - Along * Vector2.Dot(way, Along);
    }

    const int Most = 512;
    const float Sight = 4.5f, MineSize = 0.45f;

    /// <summary>Seconds looked ahead for each unit of the way.</summary>
    const float Foresight = 0.15f;

    readonly PatternBullet[] near = new PatternBullet[Most];
    readonly Collider[] nearShapes = new Collider[Most];
    readonly Danger[] dangers = new Danger[Most * 2];
    readonly Dictionary<Collider, (Vector2 At, int Frame, int Life)> tracks = [];
    int dangerCount;

    /// <summary>Beams and the like: they are felt for with casts.</summary>
    bool hasOddShapes;

    void Look(Vector2 ship, float length)
    {
        float reach = Sight;
        int bullets = PatternField.Within(ship, reach, near);
        for (dangerCount = 0; dangerCount < bullets; dangerCount++)
        {
            PatternBullet bullet = near[dangerCount];
            dangers[dangerCount] = new Danger(bullet.Position - ship, Angles.Direction(bullet.Heading + 90) * bullet.Speed, PatternField.Of(bullet).Radius);
        }
        hasOddShapes = false;
        int shapes = Physics.OverlapCircle(ship, reach, nearShapes, layerDanger);
        for (int i = 0; i < shapes; i++)
        {
            Collider shape = nearShapes[i];
            Vector2 size = shape.Bounds.Size;
            if (Beam(shape, ship) is { } beam)
                (dangers[dangerCount++], hasOddShapes) = (beam, true);
            else if (Math.Max(size.X, size.Y) < 2 * Math.Min(size.X, size.Y))
                dangers[dangerCount++] = new Danger(shape.Bounds.Center - ship, Track(shape), RadiusOf(shape, size));
            else
                hasOddShapes = true;
        }
        LookForMinedHoles(ship);
        LookForMarks(ship);
        if (skill != BotSkill.Perfect)
            SeeLikeAHuman(ship);
    }

    /// <summary>They hurt only who takes them, so no shape tells of them.</summary>
    void LookForMinedHoles(Vector2 ship)
    {
        foreach (MGWTA_Hole hole in MGWhackThemAll.instance is { } game ? game.openedHoles : [])
        {
            if (hole is { isOpen: true, holeItem: { isTaken: false, holeItemData.type: MGWTA_ItemType.bomb or MGWTA_ItemType.enemy } })
                dangers[dangerCount++] = new Danger(hole.Transform.Position - ship, Vector2.Zero, MineSize);
        }
    }

    /// <summary>
    /// Everybody can see where a strike will land, long before there is anything to touch. Who is inside the mark leaves it by
    /// the nearest way, as if it lay beside him; from its very middle towards that of the field.
    /// </summary>
    void LookForMarks(Vector2 ship)
    {
        const float Clear = BulletFlashGun.BlastRadius + RayRadius + 0.05f;
        foreach (BulletFlashGun strike in GameObject.FindAll<BulletFlashGun>())
        {
            if (strike.target is not { Active: true })
                continue;
            Vector2 place = strike.Transform.Position - ship;
            if (place.Length() < Clear)
                place = Clear * (Normal(place) is var way && way != default ? way : new Vector2(ship.X < 0 ? -1 : 1, 0));
            dangers[dangerCount++] = new Danger(place, Vector2.Zero, BulletFlashGun.BlastRadius);
        }
    }

    /// <summary>A long box is as near as its nearest point, and sweeps about as fast there as in its middle.</summary>
    Danger? Beam(Collider shape, Vector2 ship)
    {
        if (shape is not BoxCollider box)
            return null;
        Vector2 half = Vector2.Abs(box.Size * box.Transform.WorldScale) / 2;
        (float reach, float width, Vector2 axis) = half.Y > half.X ? (half.Y, half.X, box.Transform.Up) : (half.X, half.Y, box.Transform.Right);
        if (reach < 2 * width)
            return null;
        Vector2 center = box.Bounds.Center - ship;
        return new Danger(center + axis * Math.Clamp(-Vector2.Dot(center, axis), -reach, reach), Track(shape), width, axis);
    }

    /// <summary>Everybody can see that an armed bomb is about to burst.</summary>
    static float RadiusOf(Collider shape, Vector2 size) =>
        shape.Get<Ebomb>() is { isActiveBomb: true } ? Ebomb.BlastRadius : Math.Max(size.X, size.Y) / 2;

    Vector2 Track(Collider shape)
    {
        Vector2 now = shape.Bounds.Center;
        int life = shape.GameObject.Life;
        bool isKnown = tracks.TryGetValue(shape, out (Vector2 At, int Frame, int Life) last) && last.Frame == Time.Frame - 1 && last.Life == life;
        tracks[shape] = (now, Time.Frame, life);
        return isKnown ? (now - last.At) / Time.Delta : Vector2.Zero;
    }
}
