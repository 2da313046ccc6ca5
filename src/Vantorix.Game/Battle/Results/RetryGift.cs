namespace Vantorix.Game;

/// <summary>What the player gets for another try after a defeat, by number. 0 stands for nothing.</summary>
public static class RetryGift
{
    public static bool IsOfferOpen;
    public static int Booster;
    public static int Ship;
    public static int Skin;
    public static int Drone;
    public static int LossesSinceOffer;
}
