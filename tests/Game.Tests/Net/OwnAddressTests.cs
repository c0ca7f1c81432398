/*
 * Checks the edges of the private IPv4 ranges: 172.31 is the last block inside and 172.32 the
 * first outside, and the shared carrier range at 100.64 doesn't count.
 */
using System.Net;

namespace Drovnik.Tests;

public sealed class OwnAddressTests
{
    [Theory]
    [InlineData("10.0.0.7", true)]
    [InlineData("172.31.0.1", true)]
    [InlineData("172.32.0.1", false)]
    [InlineData("192.168.1.1", true)]
    [InlineData("100.64.0.5", false)]
    public void Private_addresses_are_known(string address, bool expected) => Assert.Equal(expected, OwnAddress.IsPrivate(IPAddress.Parse(address)));
}
