namespace Vantorix.Game;

/// <summary>Switches a boss to another set of guns at half of its health.</summary>
public sealed class HalfHealthGunSwitch : Component
{
    public Enemy Boss = null!;

    public GameObject[] GunsAboveHalfHealth = [];

    /// <summary>Guns for half of the health or less.</summary>
    public GameObject[] GunsBelowHalfHealth = [];

    /// <summary>Whether these guns are on. Null before the first update.</summary>
    bool? isBelowHalfHealth;

    protected override void Update()
    {
        bool isWeak = 2 * Boss.Health <= Boss.MaxHealth;
        if (isWeak == isBelowHalfHealth)
            return;
        isBelowHalfHealth = isWeak;
        foreach (GameObject gun in GunsAboveHalfHealth)
            gun.SetActive(!isWeak);
        foreach (GameObject gun in GunsBelowHalfHealth)
            gun.SetActive(isWeak);
    }
}
