namespace Vantorix.Game;

/// <summary>
/// Balls or blades that circle the ship at equal distances. When one is gone, the others close the gap.
/// </summary>
public sealed class ShipRing
{
    const float AdjustSpeed = 6;

    sealed record Member(SkillShot Shot)
    {
        public float Angle { get; set; }
    }

    readonly List<Member> members = [];
    float degreesPerSecond;
    float rotation;
    float radius;

    /// <summary>The radius that the ring will have. It changes gradually.</summary>
    public float TargetRadius { get; set; }

    public int Count => members.Count;

    public SkillShot First => members[0].Shot;

    /// <summary>Makes the ring grow from the ship to the given radius.</summary>
    /// <param name="speed">Degrees per sixtieth of a second, as in the data of the skills.</param>
    public void StartGrowing(float radius, float speed)
    {
        TargetRadius = radius;
        degreesPerSecond = speed * 60;
        this.radius = 0;
        rotation = 0;
    }

    /// <summary>Adds a shot while the ring is still in the ship, so that nobody sees the others jump.</summary>
    public void Add(SkillShot shot)
    {
        members.Add(new Member(shot));
        for (int i = 0; i < members.Count; i++)
            members[i].Angle = 360f / members.Count * i;
    }

    public void Remove(SkillShot shot) => members.RemoveAll(member => member.Shot == shot);

    public void Advance(float delta)
    {
        if (members.Count == 0)
            return;
        rotation += degreesPerSecond * delta;
        float progress = Math.Min(1, AdjustSpeed * delta);
        radius += (TargetRadius - radius) * progress;
        Vector2 ship = PlayerShip.Instance.Transform.Position;
        for (int i = 0; i < members.Count; i++)
        {
            Member member = members[i];
            float targetAngle = 360f / members.Count * i;
            member.Angle += Angles.GetShortestTurn(member.Angle, targetAngle) * progress;
            member.Shot.Transform.Position = ship + UniverseXRandom.ToDirection(member.Angle + rotation) * radius;
        }
    }

    /// <summary>Empties the ring, and removes its shots from the screen.</summary>
    public void RemoveShots()
    {
        foreach (Member member in members)
            member.Shot.End();
        members.Clear();
    }
}
