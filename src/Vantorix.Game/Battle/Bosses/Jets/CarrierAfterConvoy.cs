namespace Vantorix.Game;

/// <summary>
/// The carrier boss after its convoy minigame. It turns towards the ship, its jets turn faster but have less health,
/// and its eyes can be shot out.
/// </summary>
public class CarrierAfterConvoy : Component
{
    public BossTurner? Turner;
    public GameObject? HealthBar;
    public JetSpawner? JetSpawner;
    public BossPart[] Eyes = [];
    public float EyeHealthFactor = 0.85f;
    public float JetHealthFactor = 0.9f;
    public float JetSnapTurnFactor = 2;
    public float JetNormalTurnFactor = 2;

    protected override void OnEnable()
    {
        if (Turner != null)
            Turner.Enabled = true;
        HealthBar?.SetActive(true);
        ConvoyDefenseGame.Instance?.GameObject.SetActive(false);
        if (JetSpawner != null)
            AdjustJets(JetSpawner);
        Array.ForEach(Eyes, ReduceEyeHealth);
    }

    void AdjustJets(JetSpawner jets)
    {
        jets.JetHealth *= JetHealthFactor;
        jets.BossHealthShare *= JetHealthFactor;
        jets.SnapTurnSpeed *= JetSnapTurnFactor;
        jets.NormalTurnRate *= JetNormalTurnFactor;
    }

    /// <summary>Reduces an eye's health, and the boss's total health with it.</summary>
    void ReduceEyeHealth(BossPart eye)
    {
        float reducedHealth = eye.MaxHealth * EyeHealthFactor;
        eye.ParentPart?.ApplyChildHealthChange(reducedHealth - eye.Health);
        eye.MaxHealth = eye.Health = reducedHealth;
    }
}
