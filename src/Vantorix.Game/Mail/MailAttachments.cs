/*
 * Turns the item ids and amounts of a mail into rewards. GetPrizes only describes the attachments
 * of a message, while Grant books what the server's response contains. Both pair two parallel
 * lists by position, use GetReward for ordinary items, and send skin pieces to EventPrizeBoard.
 */
namespace Vantorix.Game;

/// <summary>
/// The attachments of mails, translated from the server's item ids to rewards. The amount of <see
/// cref="MailItem.Ship14SkinPiece"/> is not a number of pieces, but of points on the event's prize board.
/// </summary>
static class MailAttachments
{
    /// <summary>
    /// Evolve stones are mapped by their offset, so the ten ids must follow each other in the same
    /// order in both enums: the id two after EvolveStone1 gives the reward two after EvolveStone1.
    /// An id without an arm, such as RemoveAds, becomes None.
    /// </summary>
    public static RewardType GetReward(MailItem item) =>
        item switch
        {
            MailItem.Gold => RewardType.Gold,
            MailItem.Crystal => RewardType.Crystal,
            MailItem.ClanGold => RewardType.ClanGold,
            MailItem.FreeSpin => RewardType.FreeSpin,
            >= MailItem.EvolveStone1 and <= MailItem.EvolveStone10 => RewardType.EvolveStone1
                + (item - MailItem.EvolveStone1),
            MailItem.DroneTicket => RewardType.DroneTicket,
            MailItem.NormalChest => RewardType.NormalChest,
            MailItem.EpicChest => RewardType.EpicChest,
            MailItem.MythicalChest => RewardType.MythicalChest,
            MailItem.MatrixTicket => RewardType.MatrixTicket,
            MailItem.ShipPiece => RewardType.ShipPiece,
            MailItem.VipPoint => RewardType.VipPoint,
            MailItem.GoldenChest => RewardType.GoldenChest,
            MailItem.GoldenKey => RewardType.GoldenKey,
            MailItem.EventCoin => RewardType.EventCoin,
            MailItem.Ship14SkinPiece => RewardType.Ship14Skin1,
            MailItem.OverloadOrb => RewardType.OverloadOrb,
            _ => RewardType.None,
        };

    /// <summary>
    /// Zip stops at the shorter list, so an item without an amount is left out. Ids that map to
    /// None are dropped as well. The sequence is lazy, so the prizes are worked out anew each time
    /// it is enumerated.
    /// </summary>
    public static IEnumerable<Prize> GetPrizes(MailMessage mail) =>
        mail
            .Items.Zip(
                mail.ItemAmounts,
                static (item, amount) =>
                    item == MailItem.Ship14SkinPiece
                        ? EventPrizeBoard.GetPrizeForPoints(amount)
                        : new Prize(GetReward(item), amount)
            )
            .Where(static prize => prize.Id != RewardType.None);

    /// <summary>
    /// Grants the attachments that the server has released. Clan gold is only displayed, since the server keeps that
    /// account itself.
    /// </summary>
    public static RewardList Grant(string mailId, OpenMailResponse response)
    {
        RewardList rewards = new();
        // The log entry is made before the first grant and carries the token of this reward list.
        // A response without items is not logged.
        if (response.Items.Length > 0 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMailReward(mailId, rewards.BindingToken);
        foreach ((MailItem item, int amount) in response.Items.Zip(response.ItemAmounts))
        {
            switch (item)
            {
                case MailItem.ClanGold:
                    rewards.AddGranted(RewardType.ClanGold, amount);
                    break;
                case MailItem.RemoveAds:
                    // Stored as a flag, whatever the amount, and not added to the list. A mail
                    // with only this item therefore returns an empty list.
                    ProtectedData.Set(SaveKeys.AdRemovalBought, 1);
                    break;
                case MailItem.Ship14SkinPiece:
                    EventPrizeBoard.AddPoints(amount, rewards);
                    break;
                default:
                    rewards.Grant(GetReward(item), amount, TransactionSource.Inbox);
                    break;
            }
        }
        return rewards;
    }
}
