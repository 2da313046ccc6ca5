namespace Vantorix.Game;

/// <summary>A completed purchase as the store reports it.</summary>
public sealed record StorePurchase(string Id, string TransactionId);
