namespace Vantorix.Game;

/// <summary>Delays requests until the player's country is known, because some responses depend on it.</summary>
static class Country
{
    public static void WhenKnown(Component owner, Action send)
    {
        if (MGEncryptedData.isIniting || FlagManager.gotCountryCode)
            send();
        else
            FlagManager.Instance.LoadCountryCode(
                () =>
                {
                    if (owner.IsAlive())
                        send();
                },
                isExtra: true
            );
    }
}
