namespace Vantorix.Game;

/// <summary>Announces a crystal dropped by a boss, with the player's new total.</summary>
public sealed class DropCrystalView : Component
{
    public static DropCrystalView? Instance { get; private set; }

    public GameObject banner = null!;
    public Text total = null!;

    protected override void Wake() => Instance = this;

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    public void Show()
    {
        total.Value = Number(Wallet.crystal);
        // Restart the banner's animation if it is still shown.
        banner.SetActive(false);
        banner.SetActive(true);
    }
}
