namespace Vantorix.Game;

/// <summary>Recommends a ship or a skin, with a button that opens its page.</summary>
public sealed class ShipRecommendationPopup : SingletonPopup<ShipRecommendationPopup>
{
    public Image ShipImage = null!;
    public Text NameText = null!;
    public Text MessageText = null!;
    public PriceTag Price = null!;

    int ship;
    int skin;
    Action? onDeclined;

    /// <summary>Offers a ship that the player can afford.</summary>
    public void OfferNewShip(int ship)
    {
        ShipRecommender.MarkOffered(ship);
        Show(ship, skin: 0, "ship_recommendation_about", declined: null);
    }

    /// <summary>Recommends a ship or a skin to a player who has failed at a level several times.</summary>
    /// <param name="skin">A skin that strengthens the ship, or 0 for the ship itself.</param>
    /// <param name="declined">Called if the player closes the popup, for example to start the battle anyway.</param>
    public void RecommendForLevel(int ship, int skin, Action? declined) =>
        Show(ship, skin, "msg_recommend_for_this_level", declined);

    void Show(int ship, int skin, string textKey, Action? declined)
    {
        this.ship = ship;
        this.skin = skin;
        onDeclined = declined;
        ShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), ShipLooks.GetPalette(skin));
        NameText.Value = HangarDetailsPanel.GetShipName(ship, skin);
        MessageText.Value = Localize(textKey);
        Price.Show(skin == 0 ? ShipPrices.GetShipPrice(ship) : Skins.GetPrice(ship, skin)!.Value);
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup);
        Show();
    }

    public void ClickGoToHangar()
    {
        SoundManager.PlayClick();
        if (skin > 0)
        {
            // After a trial, the hangar opens at the skin that was tried.
            CurrentTrial.Ship = ship;
            CurrentTrial.Skin = skin;
        }
        else
        {
            NextScreen.ShipInHangar = ship;
            NextScreen.ShouldOpenHangarAtRedDot = false;
        }
        Hide(static () =>
        {
            if (LoadoutPopup.HasInstance)
                LoadoutPopup.Instance.GoToHangar();
            else
                LoadingOverlay.LoadScene("Hangar");
        });
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide(onDeclined);
    }
}
