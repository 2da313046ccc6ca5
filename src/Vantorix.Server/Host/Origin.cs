using System.Net;
using System.Net.Sockets;

namespace Vantorix.Server;

/// <summary>Where a request comes from.</summary>
/// <param name="IsThisMachine">
/// Whether it comes from this machine, either directly or through a reverse proxy that does not name its client.
/// </param>
/// <param name="IsFromProxyHeader">
/// Whether the address was taken from a proxy's header, which the client may have forged.
/// </param>
public readonly record struct Origin(string Name, bool IsThisMachine, bool IsFromProxyHeader = false)
{
    public static readonly Origin ThisMachine = new("here", IsThisMachine: true);

    const string ForwardedHeader = "X-Forwarded-For";

    /// <summary>An IPv6 household has any number of addresses, which share these first bytes.</summary>
    const int NetworkBytes = 8;

    public static Origin Of(HttpContext context)
    {
        IPAddress? address = context.Connection.RemoteIpAddress;
        bool isLocal = address == null || IPAddress.IsLoopback(address);
        if (isLocal)
        {
            // The proxy appends the address that it has seen itself. Earlier entries are only claimed by the client.
            string[] forwardedAddresses = context.Request.Headers[ForwardedHeader].ToString().Split(',');
            if (!IPAddress.TryParse(forwardedAddresses[^1].Trim(), out address))
                return ThisMachine;
        }
        return new(NameOf(address!), IsThisMachine: false, IsFromProxyHeader: isLocal);
    }

    public static string NameOf(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            address = address.MapToIPv4();
        return address.AddressFamily == AddressFamily.InterNetworkV6
            ? Convert.ToHexString(address.GetAddressBytes()[..NetworkBytes])
            : address.ToString();
    }
}
