namespace Vantorix.Game;

/// <summary>Marks a target for jets. The higher its priority, the more often it is chosen.</summary>
public class JetTarget : Component
{
    static readonly List<JetTarget> ActiveTargets = [];

    static JetTarget() => World.OnSceneEnd(ActiveTargets.Clear);

    public int Priority = 1;

    protected override void OnEnable() => ActiveTargets.AddDistinct(this);

    protected override void OnDisable() => ActiveTargets.Remove(this);

    /// <summary>Returns a random target on the screen; the ship if there is none.</summary>
    public static Transform? Choose()
    {
        List<JetTarget> targets = ActiveTargets.FindAll(static target =>
            Battlefield.Contains(target.Transform.Position)
        );
        int roll = GameRandom.Range(1, targets.Sum(static target => target.Priority) + 1);
        foreach (JetTarget target in targets)
        {
            roll -= target.Priority;
            if (roll <= 0)
                return target.Transform;
        }
        return TheShip.Transform;
    }
}
