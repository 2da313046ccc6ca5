namespace Vantorix.Game;

/// <summary>Switches a boss to another set of guns at half of its health.</summary>
public sealed class HalfHealthGunSwitch : Component
{
    public Enemy Boss = null!;

    /// <summary>Guns for more than half of the health, and for half or less.</summary>
    public GameObject[] GunsAboveHalfHealth = [];
    public GameObject[] GunsBelowHalfHealth = [];

    /// <summary>Whether the guns for half of the health or less are on. Null before the first update.</summary>
    bool? isBelowHalfHealth;

    protected override void Update()
    {
        bool weak = 2 * Boss.ProtectedHp <= Boss.MaxHp;
        if (weak == isBelowHalfHealth)
            return;
        isBelowHalfHealth = weak;
        foreach (GameObject gun in GunsAboveHalfHealth)
            gun.SetActive(!weak);
        foreach (GameObject gun in GunsBelowHalfHealth)
            gun.SetActive(weak);
    }
}
