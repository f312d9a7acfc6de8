package com.zorvi.socket;

import java.io.DataInputStream;
import java.io.IOException;
import java.net.InetSocketAddress;
import java.net.Socket;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** One connection. Only the current one tells the game of itself; one thread reads, another one writes. */
final class SocketCenter {
  private static final int CONNECT_MILLISECONDS = 10_000;
  private static final int MAX_PACKET = 8192;

  private static SocketCenter current;

  static native void socketConnected();

  static native void socketDisconnected();

  /** One whole packet with its length prefix. */
  static native void ReceiveMsg(byte[] data, int size);

  private final int prefixSize;
  private final boolean bigEndian;
  private final Socket socket = new Socket();
  private final ExecutorService writer = Executors.newSingleThreadExecutor(work -> daemon(work, "socket writer"));

  SocketCenter(int prefixSize, boolean bigEndian) {
    this.prefixSize = prefixSize;
    this.bigEndian = bigEndian;
  }

  /** Ends the last connection silently and opens the next, if there is one. */
  static synchronized void replace(SocketCenter next, String host, int port) {
    if (current != null) current.close();
    current = next;
    if (next != null) daemon(() -> next.run(host, port), "socket reader").start();
  }

  static synchronized void send(byte[] bytes) {
    if (current != null) current.write(bytes);
  }

  private static Thread daemon(Runnable work, String name) {
    Thread thread = new Thread(work, name);
    thread.setDaemon(true);
    return thread;
  }

  private void run(String host, int port) {
    try {
      socket.setTcpNoDelay(true); // a request doesn't wait until the last one is acknowledged
      socket.connect(new InetSocketAddress(host, port), CONNECT_MILLISECONDS);
      tell(SocketCenter::socketConnected);
      DataInputStream input = new DataInputStream(socket.getInputStream());
      while (true) {
        byte[] packet = readPacket(input);
        tell(() -> ReceiveMsg(packet, packet.length));
      }
    } catch (IOException | IllegalArgumentException e) { // the latter: a port that can't be one
      System.err.println("The connection has ended: " + e);
    }
    close();
    tell(SocketCenter::socketDisconnected);
  }

  private byte[] readPacket(DataInputStream input) throws IOException {
    byte[] prefix = new byte[prefixSize];
    input.readFully(prefix);
    int length = 0;
    for (int i = 0; i < prefixSize; ++i) {
      length = length << 8 | prefix[bigEndian ? i : prefixSize - 1 - i] & 0xFF;
    }
    if (length < prefixSize || length > MAX_PACKET) throw new IOException("a packet of " + length + " bytes");
    byte[] packet = new byte[length];
    System.arraycopy(prefix, 0, packet, 0, prefixSize);
    input.readFully(packet, prefixSize, length - prefixSize);
    return packet;
  }

  private void write(byte[] bytes) {
    writer.execute(
        () -> {
          try {
            socket.getOutputStream().write(bytes);
          } catch (IOException e) {
            close(); // the reader tells of it
          }
        });
  }

  private void tell(Runnable event) {
    synchronized (SocketCenter.class) {
      if (current == this) event.run();
    }
  }

  private void close() {
    writer.shutdown();
    try {
      socket.close();
    } catch (IOException ignored) {
      // closed all the same
    }
  }
}
