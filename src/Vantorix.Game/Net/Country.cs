namespace Vantorix.Game;

/// <summary>The first request of a run waits until the player's country is known, for some answers go by it.</summary>
static class Country
{
    public static void WhenKnown(Component asker, Action send)
    {
        if (MGEncryptedData.isIniting || FlagManager.gotCountryCode)
            send();
        else
            FlagManager.Instance.LoadCountryCode(() => { if (asker.IsAlive()) send(); }, isExtra: true);
    }
}
