namespace Vantorix.Game;

/// <summary>
/// Copies the colour of another sprite, so that a body made of several sprites changes colour as a whole.
/// </summary>
public class ColorFollower : Component
{
    public SpriteRenderer FollowedSprite = null!;

    SpriteRenderer ownSprite = null!;

    protected override void Wake() => ownSprite = Get<SpriteRenderer>()!;

    protected override void LateUpdate()
    {
        if (FollowedSprite.Exists())
            ownSprite.Color = FollowedSprite.Color;
    }
}

/// <summary>Activates, deactivates and destroys other objects together with its own.</summary>
public class LinkedLifetimeGroup : Component
{
    public GameObject[] LinkedObjects = [];

    protected override void OnEnable() => SetLinkedActive(true);

    protected override void OnDisable() => SetLinkedActive(false);

    protected override void OnDestroy()
    {
        foreach (GameObject target in LinkedObjects.Where(Alive.Exists))
            target.Destroy();
    }

    void SetLinkedActive(bool isOn)
    {
        foreach (GameObject target in LinkedObjects.Where(Alive.Exists))
            target.SetActive(isOn);
    }
}

/// <summary>
/// Deactivates another object as soon as no object of the group is active. Each of them has this component.
/// </summary>
public class GroupDependentLifetime : Component
{
    public GameObject DependentObject = null!;
    public GameObject[] Group = [];

    protected override void OnDisable()
    {
        if (DependentObject.Exists() && !Array.Exists(Group, static member => member.Exists() && member.IsActive))
            DependentObject.SetActive(false);
    }
}

/// <summary>
/// Plays particle effects while it is active. When it is deactivated, the remaining particles fade by themselves.
/// </summary>
public class ParticlesWhileActive : Component
{
    public ParticleSystem[] ParticleEffects = [];

    protected override void OnEnable() => Array.ForEach(ParticleEffects, static effect => effect.Play());

    protected override void OnDisable()
    {
        foreach (ParticleSystem effect in ParticleEffects.Where(Alive.Exists))
            effect.Stop();
    }
}
