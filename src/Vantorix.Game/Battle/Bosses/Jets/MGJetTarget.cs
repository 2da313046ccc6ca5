namespace Vantorix.Game;

/// <summary>Marks a target for jets. The higher its priority, the more often it is chosen.</summary>
public class MGJetTarget : Component
{
    static readonly List<MGJetTarget> ActiveTargets = [];

    static MGJetTarget() => World.OnSceneEnd(ActiveTargets.Clear);

    public int priority = 1;

    protected override void OnEnable() => ActiveTargets.AddDistinct(this);

    protected override void OnDisable() => ActiveTargets.Remove(this);

    /// <summary>Returns a random target on the screen; the ship if there is none.</summary>
    public static Transform? Choose()
    {
        List<MGJetTarget> targets = ActiveTargets.FindAll(static target =>
            GameManager.IsInsideScreen(target.Transform.Position)
        );
        int roll = Rng.Range(1, targets.Sum(static target => target.priority) + 1);
        foreach (MGJetTarget target in targets)
        {
            roll -= target.priority;
            if (roll <= 0)
                return target.Transform;
        }
        return TheShip.Transform;
    }
}
