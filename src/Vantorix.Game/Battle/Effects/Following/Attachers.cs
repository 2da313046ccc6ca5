namespace Vantorix.Game;

/// <summary>Takes the colour of another picture over, so that a body blushes as a whole.</summary>
public class MGAttachColor : Component
{
    public SpriteRenderer target = null!;

    SpriteRenderer mine = null!;

    protected override void Wake() => mine = Get<SpriteRenderer>()!;

    protected override void LateUpdate()
    {
        if (target.IsAlive())
            mine.Color = target.Color;
    }
}

/// <summary>Shows, hides and destroys others with itself.</summary>
public class MGAttachExistenceGrp : Component
{
    public GameObject[] targets = [];
    public bool enable = true, disable = true, destroy = true;

    protected override void OnEnable() => Switch(enable, true);

    protected override void OnDisable() => Switch(disable, false);

    protected override void OnDestroy()
    {
        foreach (GameObject target in destroy ? targets.Where(Alive.IsAlive) : [])
            target.Destroy();
    }

    void Switch(bool isWanted, bool isOn)
    {
        foreach (GameObject target in isWanted ? targets.Where(Alive.IsAlive) : [])
            target.SetActive(isOn);
    }
}

/// <summary>The last of a group takes the target with it.</summary>
public class MGAttachExistenceGroup : Component
{
    public GameObject target = null!;
    public GameObject[] group = [];

    protected override void OnDisable()
    {
        if (target.IsAlive() && !Array.Exists(group, static one => one.IsAlive() && one.Active))
            target.SetActive(false);
    }
}

/// <summary>Sparks that play while it is shown, and burn out by themselves once it is gone.</summary>
public class MGAttachParticlePlay : Component
{
    public ParticleSystem[] ps = [];

    protected override void OnEnable() => Array.ForEach(ps, static effect => effect.Play());

    protected override void OnDisable()
    {
        foreach (ParticleSystem effect in ps.Where(Alive.IsAlive))
            effect.Stop();
    }
}
