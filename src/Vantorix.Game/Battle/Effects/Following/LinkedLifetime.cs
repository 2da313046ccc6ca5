namespace Vantorix.Game;

/// <summary>
/// Activates, deactivates and destroys another object together with its own. That can also be its parent.
/// </summary>
public sealed class LinkedLifetime : Component
{
    public GameObject? LinkedObject;

    protected override void OnEnable() => LinkedObject?.SetActive(true);

    protected override void OnDisable()
    {
        if (LinkedObject.Exists() && LinkedObject.IsActiveSelf && !GameObject.IsActiveSelf)
            LinkedObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (LinkedObject.Exists())
            LinkedObject.Destroy();
    }
}

/// <summary>Activates, deactivates and destroys several other objects together with its own.</summary>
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
