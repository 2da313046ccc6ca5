namespace Vantorix.Game;

/// <summary>Announces a crystal dropped by a boss, with the player's new total.</summary>
public sealed class CrystalDropNotice : Component
{
    public static CrystalDropNotice? Instance { get; private set; }

    public GameObject Banner = null!;
    public Text TotalText = null!;

    protected override void Wake() => Instance = this;

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    public void Show()
    {
        TotalText.Value = FormatNumber(Wallet.Crystals);
        // Restart the banner's animation if it is still shown.
        Banner.SetActive(false);
        Banner.SetActive(true);
    }
}
