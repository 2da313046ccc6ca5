namespace Vantorix.Game;

/// <summary>
/// Copies the colour of another sprite, so that a body made of several sprites changes colour as a whole.
/// </summary>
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

/// <summary>Activates, deactivates and destroys other objects together with its own.</summary>
public class MGAttachExistenceGrp : Component
{
    public GameObject[] targets = [];
    public bool enable = true;
    public bool disable = true;
    public bool destroy = true;

    protected override void OnEnable()
    {
        if (enable)
            Switch(true);
    }

    protected override void OnDisable()
    {
        if (disable)
            Switch(false);
    }

    protected override void OnDestroy()
    {
        if (!destroy)
            return;
        foreach (GameObject target in targets.Where(Alive.IsAlive))
            target.Destroy();
    }

    void Switch(bool isOn)
    {
        foreach (GameObject target in targets.Where(Alive.IsAlive))
            target.SetActive(isOn);
    }
}

/// <summary>Deactivates the target as soon as no object of the group is active.</summary>
public class MGAttachExistenceGroup : Component
{
    public GameObject target = null!;
    public GameObject[] group = [];

    protected override void OnDisable()
    {
        if (target.IsAlive() && !Array.Exists(group, static member => member.IsAlive() && member.Active))
            target.SetActive(false);
    }
}

/// <summary>
/// Plays particle effects while it is active. When it is deactivated, the remaining particles fade by themselves.
/// </summary>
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
