namespace Vantorix.Game;

public enum PullType
{
    linear = 0,
    additive = 1,
    elastic = 2,
}

/// <summary>
/// Pulls the ship towards itself while enabled: at constant speed (linear), faster when near (additive) or faster when
/// far away (elastic).
/// </summary>
public class MGPullPlayer : Component
{
    public float speed = 1;
    public float minSpeed = 0.1f;
    public float maxSpeed = 12;
    public float standardDistance = 4;
    public float spd;
    public PullType pullType = PullType.linear;

    protected override void Update()
    {
        if (TheShip.Transform is not { } ship)
            return;
        Vector2 fromShip = Transform.Position - ship.Position;
        float distance = fromShip.Length();
        if (distance < 1e-4f)
            return;
        float speedFactor = pullType switch
        {
            PullType.additive => standardDistance / distance,
            PullType.elastic when standardDistance != 0 => distance / standardDistance,
            _ => 1,
        };
        spd = Math.Clamp(speed * speedFactor, minSpeed, maxSpeed);
        ship.Position += fromShip / distance * Math.Min(distance, spd * Time.Delta);
    }
}
