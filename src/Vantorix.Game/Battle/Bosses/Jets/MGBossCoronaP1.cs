namespace Vantorix.Game;

/// <summary>
/// The carrier boss after its convoy minigame. It turns towards the ship, its jets turn faster but have less health,
/// and its eyes can be shot out.
/// </summary>
public class MGBossCoronaP1 : Component
{
    public BossMinimove? miniMove;
    public GameObject? hpBar;
    public MGJetSpawner? spawner;
    public MGBaseModule[] eyes = [];
    public float hpMultEye = 0.85f;
    public float hpMultMinion = 0.9f;
    public float snapTurnMult = 2;
    public float normalTurnMult = 2;

    protected override void OnEnable()
    {
        if (miniMove != null)
            miniMove.Enabled = true;
        hpBar?.SetActive(true);
        MGMinigame_ConvoyDefense.instance?.GameObject.SetActive(false);
        if (spawner != null)
            AdjustJets(spawner);
        Array.ForEach(eyes, ReduceEyeHealth);
    }

    void AdjustJets(MGJetSpawner jets)
    {
        jets.maxHp *= hpMultMinion;
        jets.bossShare *= hpMultMinion;
        jets.snapTurnRate *= snapTurnMult;
        jets.normalTurnRate *= normalTurnMult;
    }

    /// <summary>Reduces an eye's health, and the boss's total health with it.</summary>
    void ReduceEyeHealth(MGBaseModule eye)
    {
        float reducedHealth = eye.maxHp * hpMultEye;
        eye.parentModule?.ChangeHpByChild(reducedHealth - eye.hp);
        eye.maxHp = eye.hp = reducedHealth;
    }
}
