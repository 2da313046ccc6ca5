namespace Vantorix.Game;

/// <summary>Delays requests until the player's country is known, because some responses depend on it.</summary>
static class Country
{
    public static void WhenKnown(Component owner, Action send)
    {
        if (SaveData.IsClosed || Countries.HasOwnCode)
            send();
        else
            Countries.Instance.RequestOwnCode(
                () =>
                {
                    if (owner.IsAlive())
                        send();
                },
                isExtra: true
            );
    }
}
