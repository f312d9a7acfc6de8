#pragma once

#include <atomic>
#include <map>
#include <string>
#include <thread>

class NetworkOperation;

/// Is told of the outcome, on the main thread, unless it is gone by then: its end cancels its operations.
class NetworkOperationDelegate {
 public:
  virtual void operationDidFinish(NetworkOperation* operation) = 0;
  virtual void operationDidFail(NetworkOperation* operation) = 0;
  virtual ~NetworkOperationDelegate();
};

enum NetworkOperationStatus {
  NetworkOperationStatusReady,
  NetworkOperationStatusRunning,
  NetworkOperationStatusFinished,
  NetworkOperationStatusCancelled,
  NetworkOperationStatusFailed,
};

/// Fetches the body of one address on a thread of its own; `NetworkOperationQueue` starts and reports it. Any
/// answer of the server counts as success, an error page too.
class NetworkOperation {
 public:
  explicit NetworkOperation(std::string url) : url_(std::move(url)) {}
  NetworkOperation(const NetworkOperation&) = delete;
  NetworkOperation& operator=(const NetworkOperation&) = delete;
  ~NetworkOperation();

  void start();
  /// Cancels, and waits until the worker has noticed.
  void stop();

  int getStatus() const { return _status; }
  NetworkOperationDelegate* getDelegate() const { return delegate_; }
  void setDelegate(NetworkOperationDelegate* delegate) { delegate_ = delegate; }

  /// The body, followed by a NUL that `size` leaves out.
  const char* getRawData(unsigned& size) const;
  std::string getUrl() const { return url_; }

  void setParameter(const std::string& name, const std::string& value) { parameters_[name] = value; }
  /// "name=value&" for each parameter.
  std::string parameterString() const;
  static std::string urlEncode(const std::string& text);

 private:
  void execute();
  static size_t writeProxy(char* bytes, size_t size, size_t count, void* operation);
  static int progressProxy(void* operation, int64_t, int64_t, int64_t, int64_t);

  std::atomic<int> _status = NetworkOperationStatusReady;
  NetworkOperationDelegate* delegate_ = nullptr;
  std::thread thread_;
  std::string url_;
  std::string data_;
  std::map<std::string, std::string> parameters_;
};
