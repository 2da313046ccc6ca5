namespace Vantorix.Game;

/// <summary>Switches a boss to another set of guns at half of its health.</summary>
public sealed class ctrl_gun : Component
{
    public Enemy currentBoss = null!;

    /// <summary>Guns for more than half of the health, and for half or less.</summary>
    public GameObject[] Gun100 = [];
    public GameObject[] Gun50 = [];

    /// <summary>Whether the guns for half of the health or less are on. Null before the first update.</summary>
    bool? isWeak;

    protected override void Update()
    {
        bool weak = 2 * currentBoss.health <= currentBoss.maxHp;
        if (weak == isWeak)
            return;
        isWeak = weak;
        foreach (GameObject gun in Gun100)
            gun.SetActive(!weak);
        foreach (GameObject gun in Gun50)
            gun.SetActive(weak);
    }
}
