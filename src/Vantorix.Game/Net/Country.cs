namespace Vantorix.Game;

/// <summary>Delays requests until the player's country is known, because some responses depend on it.</summary>
static class Country
{
    /// <summary>
    /// Sends at once if the country is known, or else after the server was asked for it. If it does not tell, the
    /// request is sent all the same.
    /// </summary>
    /// <param name="owner">The component that sends. If it is destroyed meanwhile, nothing is sent.</param>
    public static void RunWhenKnown(Component owner, Action send)
    {
        if (SaveData.IsClosed || Countries.IsOwnCodeResolved)
        {
            send();
            return;
        }
        Countries.Instance.RequestOwnCode(() =>
        {
            if (owner.Exists())
                send();
        });
    }
}
