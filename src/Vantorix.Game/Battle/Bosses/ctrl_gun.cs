namespace Vantorix.Game;

/// <summary>Shows another set of guns on a boss from half of its health down.</summary>
public sealed class ctrl_gun : Component
{
    public Enemy currentBoss = null!;

    /// <summary>Above half, and from half down.</summary>
    public GameObject[] Gun100 = [], Gun50 = [];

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
